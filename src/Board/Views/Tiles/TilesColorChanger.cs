using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// Colours the selected tile, the tile of a king in check, tiles with pieces that can be captured, and the tiles of the
/// last move. After each change all colours are computed again, so that no old colour remains.
/// </summary>
public sealed class TilesColorChanger(IReadOnlyList<KivoChessTile> tiles, BoardNotation notation, ConfigsHolder configs)
{
    private static readonly Color _border = Color.FromBytes(255, 255, 255, 191);

    private ChessBitBoard _captures;
    private ChessBitBoard _nextCaptures;
    private ChessMove? _lastMove;
    private bool _wasStartSelected;
    private float _startTileBlend;
    private float _endTileBlend; // progress of the colours on the two tiles of the last move, from 0 to 1

    public ChessSquare? Selected { get; private set; }

    /// <summary>The square of the player's king while the king is in check.</summary>
    public ChessSquare? KingInCheck
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            Paint();
        }
    }

    public void Select(ChessSquare? square)
    {
        Selected = square;
        Paint();
    }

    /// <summary>Colours the tiles of the pieces that can be captured now or with the next move.</summary>
    public void ShowCaptures(ChessBitBoard now, ChessBitBoard next)
    {
        _captures = now;
        _nextCaptures = next;
        Paint();
    }

    /// <summary>Colours the two tiles of the last move. Null removes these colours.</summary>
    public void ShowLastMove(ChessMove? move)
    {
        _lastMove = move;
        _wasStartSelected = false;
        _startTileBlend = 1;
        _endTileBlend = 1;
        Paint();
    }

    /// <summary>
    /// Starts to colour the tiles of a move whose animation begins, and ends the selection. <see
    /// cref="BlendStartTile"/> and <see cref="BlendEndTile"/> then blend the colours in.
    /// </summary>
    public void StartShowingLastMove(ChessMove move)
    {
        _lastMove = move;
        _wasStartSelected = Selected == move.Start;
        _startTileBlend = 0;
        _endTileBlend = 0;
        Selected = null;
        Paint();
    }

    public void BlendStartTile(ChessMove move, float part)
    {
        if (_lastMove != move)
            return;
        _startTileBlend = Math.Clamp(part, 0, 1);
        Paint(move.Start);
    }

    public void BlendEndTile(ChessMove move, float part)
    {
        if (_lastMove != move)
            return;
        _endTileBlend = Math.Clamp(part, 0, 1);
        Paint(move.End);
    }

    /// <summary>Colours all tiles again. Also needed after a change of the theme.</summary>
    public void Paint()
    {
        for (var square = ChessSquare.A1; square <= ChessSquare.H8; square++)
            Paint(square);
    }

    private void Paint(ChessSquare square)
    {
        var (color, border) = LookOf(square);
        var tile = tiles[(int)square];
        tile.Color = color;
        tile.BorderColor = border > 0 ? _border.WithAlpha(_border.A * border) : Color.Clear;
        tile.BorderlessSide = square == Selected ? null : BorderlessSideOf(square);
        notation.SetTileNotationColor(
            square,
            square == Selected || square == _lastMove?.Start || square == _lastMove?.End
        );
    }

    private (Color Color, float Border) LookOf(ChessSquare square)
    {
        var colors = configs.ColorsConfig;
        var own = square.Color.IsBlack ? colors.BlackTileColor : colors.WhiteTileColor;
        if (square == Selected)
            return (colors.PlayerSelectedTileColor, 1);
        if (square == KingInCheck)
            return (Blend(own, colors.KingInCheckTileColor.WithAlpha(1), colors.KingInCheckTileColor.A), 0);
        if (_captures[square])
            return (colors.PlayerCaptureTileColor, 0);
        if (_nextCaptures[square])
            return (colors.PlayerCaptureNextMoveTileColor, 0);
        if (square == _lastMove?.End)
            return (Blend(own, colors.PlayerMovedTileEndColor, _endTileBlend), _endTileBlend);
        if (square != _lastMove?.Start)
            return (own, 0);
        return _wasStartSelected
            ? (Blend(colors.PlayerSelectedTileColor, colors.PlayerMovedTileStartColor, _startTileBlend), 1)
            : (Blend(own, colors.PlayerMovedTileStartColor, _startTileBlend), _startTileBlend);
    }

    /// <summary>
    /// Returns the side on which the two tiles of the last move touch, or null. This side has no border, because one
    /// border surrounds both tiles.
    /// </summary>
    private Edge? BorderlessSideOf(ChessSquare square)
    {
        if (_lastMove is not { } move || square != move.Start && square != move.End)
            return null;
        var other = square == move.Start ? move.End : move.Start;
        return (other - square) switch
        {
            1 when square.Row == other.Row => Edge.Right,
            -1 when square.Row == other.Row => Edge.Left,
            8 => Edge.Top,
            -8 => Edge.Bottom,
            _ => null,
        };
    }

    private static Color Blend(Color from, Color to, float part) =>
        Color.FromVector(System.Numerics.Vector4.Lerp(from.ToVector(), to.ToVector(), part));
}
