using KivoChess.Engine;

namespace KivoChess.Match;

/// <summary>Colours of the board and its hints, read from an asset.</summary>
public sealed class ColorsConfig
{
    [Authored]
    public Color PlayerMovedTileStartColor;

    [Authored]
    public Color PlayerMovedTileEndColor;

    [Authored]
    public Color PlayerSelectedTileColor;

    [Authored]
    public Color PlayerCaptureTileColor;

    [Authored]
    public Color PlayerCaptureNextMoveTileColor;

    [Authored]
    public Color HintCircleSafeColor;

    [Authored]
    public Color BoardNotationBlackTileColor;

    [Authored]
    public Color BoardNotationWhiteTileColor;

    [Authored]
    public Color BoardNotationSelectedColor;

    [Authored]
    public Color WhiteTileColor;

    [Authored]
    public Color BlackTileColor;

    /// <summary>
    /// Colour of the player's king's tile during a check. Covers the tile's own colour according to its opacity.
    /// </summary>
    [Authored]
    public Color KingInCheckTileColor;

    [Authored]
    public Color PromotionSelectedColor;

    [Authored]
    public Color HintTargetCaptureColor;

    [Authored]
    public Color HintTargetCaptureNextMoveColor;

    [Authored]
    public Color HintBubbleWarningColor;

    [Authored]
    public Color HintBubbleEnemyCaptureColor;

    [Authored]
    public Color HintThreateningCaptureColor;

    [Authored]
    public Color HintCurrentThreateningCaptureColor;

    /// <summary>
    /// Colour behind the piece icons on a tile. The opacity defines how strongly it is mixed with the tile's colour.
    /// </summary>
    [Authored]
    public Color HintPlayerNextMoveAttackPieceColor;

    public Color GetHintPlayerNextMoveAttackPieceColor(Color tile)
    {
        var (r, g, b, a) = HintPlayerNextMoveAttackPieceColor;
        return new(float.Lerp(tile.R, r, a), float.Lerp(tile.G, g, a), float.Lerp(tile.B, b, a));
    }
}
