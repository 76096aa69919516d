using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A square of the board, which draws its colour and border and reports touches.</summary>
public sealed class KivoChessTile : Visual, IPress
{
    private const float BorderSize = 0.01f;
    private const float Size = BoardPlaces.TileSize;
    private static readonly Rect _area = new(-Size / 2, -Size / 2, Size, Size);

    /// <summary>The number of the square, from 0 for A1 to 63 for H8. -1 if the tile does not belong to a board.</summary>
    [Authored] public int Index { get; set => Set(ref field, value); } = -1;

    /// <summary>The colour of the border. Transparent if there is none.</summary>
    [Authored] public Color BorderColor { get; set => Set(ref field, value); } = Color.Clear;

    /// <summary>The side without a border, because this tile and its neighbour share one. Null if all sides have a border.</summary>
    [Authored] public Edge? BorderlessSide { get; set => Set(ref field, value); }

    /// <summary>The radius of the board's corners. Only the four corner tiles use it.</summary>
    [Authored] public float Radius { get; set => Set(ref field, value); }

    public event Action<ChessSquare>? Touched;

    public override Rect Area => _area;

    /// <summary>Whether the tile is drawn over its neighbours, like the selected tile.</summary>
    public bool IsLifted
    {
        set => Order = value ? new DrawOrder(BoardSortingOrders.LiftedTile) : null;
    }

    public void OnPress(Pointer pointer) => Touched?.Invoke((ChessSquare)Index);
    public void OnRelease(Pointer pointer) { }

    protected override Rect? Reach => Area;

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
