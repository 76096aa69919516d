using KivoChess.Engine;

namespace KivoChess.Match;

/// <summary>The colours of the board and its aids. A data asset.</summary>
public sealed class ColorsConfig
{
    [Authored] public Color PlayerMovedTileStartColor;
    [Authored] public Color PlayerMovedTileEndColor;
    [Authored] public Color PlayerSelectedTileColor;
    [Authored] public Color PlayerCaptureTileColor;
    [Authored] public Color PlayerCaptureNextMoveTileColor;
    [Authored] public Color HintCircleSafeColor;
    [Authored] public Color BoardNotationBlackTileColor;
    [Authored] public Color BoardNotationWhiteTileColor;
    [Authored] public Color BoardNotationSelectedColor;
    [Authored] public Color WhiteTileColor;
    [Authored] public Color BlackTileColor;
    [Authored] public Color PromotionSelectedColor;
    [Authored] public Color HintTargetCaptureColor;
    [Authored] public Color HintTargetCaptureNextMoveColor;
    [Authored] public Color HintBubbleWarningColor;
    [Authored] public Color HintBubbleEnemyCaptureColor;
    [Authored] public Color HintThreateningCaptureColor;
    [Authored] public Color HintCurrentThreateningCaptureColor;

    /// <summary>Its opacity says how much of the tile's own colour it leaves.</summary>
    [Authored] public Color HintPlayerNextMoveAttackPieceColor;

    public Color GetHintPlayerNextMoveAttackPieceColor(Color tile)
    {
        var (r, g, b, a) = HintPlayerNextMoveAttackPieceColor;
        return new(float.Lerp(tile.R, r, a), float.Lerp(tile.G, g, a), float.Lerp(tile.B, b, a));
    }
}
