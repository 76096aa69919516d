using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// A small icon of a piece, which shows what the selected piece can capture next. If two icons overlap, the background
/// of the front one separates them.
/// </summary>
public sealed class HintEnemyPiece : Component
{
    [Authored]
    private Sprite _background = null!;

    [Authored]
    private Sprite _piece = null!;

    public void Show(ChessPieceType type, MarkPlace place, float scale, Color background, Color color, int level)
    {
        var name = $"art/marks/piece-{new ChessPiece(type, ChessColor.White).Character}";
        _piece.Picture = World.Assets.Load<Picture>(name);
        _background.Picture = World.Assets.Load<Picture>($"{name}-back");
        place.Put(_background, scale, background, level);
        place.Put(_piece, scale, color, level + 1);
    }
}
