using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>
/// A captured piece: on phones a small silhouette, on large screens the same picture as on the board.
/// </summary>
public sealed class DestroyedPiece : Component
{
    private ChessPieceType _type;

    [Authored]
    private Image _icon = null!;

    /// <summary>Separates the silhouette from the piece behind it. Null for a picture in its own colours.</summary>
    [Authored]
    private Image? _edge;

    /// <summary>Colour of the silhouette. Null for a picture in its own colours.</summary>
    [Authored]
    private ThemedColorCommon? _iconColor;

    public ChessPieceType Type
    {
        set
        {
            _type = value;
            if (_edge is null)
                return;
            var name = $"art/glyphs/{new ChessPiece(value, ChessColor.White).Character}";
            _icon.Picture = World.Assets.Load<Picture>(name);
            _edge.Picture = World.Assets.Load<Picture>($"{name}-back");
        }
    }

    public ChessColor Color
    {
        set
        {
            if (_iconColor is null)
            {
                _icon.Picture = PiecePictures.Load(new(_type, value));
                return;
            }
            _iconColor.Key = value.IsWhite ? "captured_white" : "captured_black";
            if (ThemeManager.GetColorStatic(_iconColor.Key, out var color))
                _icon.Color = color;
        }
    }
}
