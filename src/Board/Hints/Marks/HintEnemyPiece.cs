using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>The icon of a piece inside a mark. Its background separates it from an icon behind it.</summary>
public sealed class HintEnemyPiece : Component
{
    [Authored] private Sprite _background = null!, _piece = null!;

    public void Show(ChessPieceType type, MarkPlace place, float scale, Color background, Color color, int level)
    {
        var name = $"art/marks/piece-{new ChessPiece(type, ChessColor.White).Character}";
        _piece.Picture = World.Assets.Load<Picture>(name);
        _background.Picture = World.Assets.Load<Picture>($"{name}-back");
        place.Put(_background, scale, background, level);
        place.Put(_piece, scale, color, level + 1);
    }
}
