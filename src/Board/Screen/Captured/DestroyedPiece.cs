using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>The silhouette of a captured piece. Its edge separates it from the piece behind it.</summary>
public sealed class DestroyedPiece : Component
{
    [Authored]
    private Image _icon = null!;

    [Authored]
    private Image _edge = null!;

    [Authored]
    private ThemedColorCommon _iconColor = null!;

    public ChessPieceType Type
    {
        set
        {
            var name = $"art/glyphs/{new ChessPiece(value, ChessColor.White).Character}";
            _icon.Picture = World.Assets.Load<Picture>(name);
            _edge.Picture = World.Assets.Load<Picture>($"{name}-back");
        }
    }

    public ChessColor Color
    {
        set
        {
            _iconColor.Key = value.IsWhite ? "captured_white" : "captured_black";
            if (ThemeManager.GetColorStatic(_iconColor.Key, out var color))
                _icon.Color = color;
        }
    }
}
