using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A square of the board: its colour, its border, and the finger on it. A copy keeps the look and hears no touches.</summary>
public sealed class KivoChessTile : Visual, IPress
{
    private const float BorderSize = 0.01f;
    private const float Size = BoardPlaces.TileSize;
    private static readonly Rect _area = new(-Size / 2, -Size / 2, Size, Size);

    /// <summary>The square's number; -1 as long as the tile lies on no board.</summary>
    [Authored] public int Index { get; set => Set(ref field, value); } = -1;

    /// <summary>Clear when nothing is to be framed.</summary>
    [Authored] public Color BorderColor { get; set => Set(ref field, value); } = Color.Clear;

    /// <summary>The side on which the border goes on around the next tile.</summary>
    [Authored] public Edge? BorderlessSide { get; set => Set(ref field, value); }

    /// <summary>How round the corners of the whole board are.</summary>
    [Authored] public float Radius { get; set => Set(ref field, value); }

    public event Action<ChessSquare>? Touched;

    public override Rect Area => _area;

    /// <summary>Drawn over the tiles around it, as the selected one is.</summary>
    public bool IsLifted
    {
        set => Order = value ? new DrawOrder(BoardSortingOrders.LiftedTile) : null;
    }

    public void OnPress(Pointer pointer) => Touched?.Invoke((ChessSquare)Index);
    public void OnRelease(Pointer pointer) { }

    protected override void Draw(in Pen pen)
    {
        pen.Fill(_area, Color, Radius, Corner);
        if (BorderColor.A <= 0) return;
        if (Corner == Corners.None) pen.Frame(_area, BorderSize, BorderColor, BorderlessSide);
        else pen.Frame(_area, BorderSize, BorderColor, Radius, Corner);
    }

    private Corners Corner => (ChessSquare)Index switch
    {
        ChessSquare.A1 => Corners.BottomLeft,
        ChessSquare.H1 => Corners.BottomRight,
        ChessSquare.A8 => Corners.TopLeft,
        ChessSquare.H8 => Corners.TopRight,
        _ => Corners.None,
    };
}
