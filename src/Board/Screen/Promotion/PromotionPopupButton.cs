using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A button with one of the pieces on a tile.</summary>
public sealed class PromotionPopupButton : Component
{
    [Authored]
    private Node _shadow = null!;

    [Authored]
    private Node _indicator = null!;

    [Authored]
    private Visual[] _coloredImages = [];

    [Authored]
    private SizeHint _cell = null!;

    [Authored]
    private Image _piece = null!;

    [Authored]
    public Button Button { get; private set; } = null!;

    /// <summary>Shows a piece, which stands on the lower edge of the tile.</summary>
    public void SetPiece(ChessPiece piece, PromotionPopupLayoutConfig layout)
    {
        _piece.Picture = PiecePictures.Load(piece);
        _piece.Box.ExtraSize = new(layout.PieceSize.Y);
        _piece.Box.Offset = new(0, layout.PiecePosY);
        _cell.PreferredWidth = _cell.PreferredHeight = layout.CellSize;
    }

    /// <summary>Draws the tile with a shadow, in front of the other tiles.</summary>
    public void Select() => Show(isSelected: true);

    public void Deselect() => Show(isSelected: false);

    public void SetColor(Color color)
    {
        foreach (var image in _coloredImages)
            image.Color = color;
    }

    private void Show(bool isSelected)
    {
        _shadow.Active = _indicator.Active = isSelected;
        var canvas = Node.Get<Canvas>() ?? Node.Add<Canvas>();
        canvas.Order = isSelected ? new(DrawLayer.UI, 2) : null;
    }
}
