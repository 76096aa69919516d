using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>A square of the board, which draws its colour and border and reports touches.</summary>
public sealed class KivoChessTile : Visual, IPress, IClickTarget
{
    private const float BorderSize = 0.01f;
    private const float Size = BoardPlaces.TileSize;

    /// <summary>A tile whose colour has more green than this counts as light.</summary>
    private const float MinGreenOfLightTile = 0.85f;

    private static readonly Color _lighter = Color.White.WithAlpha(0.3f);
    private static readonly Color _darker = Color.FromBytes(80, 110, 150, 50);
    private static readonly Rect _area = new(-Size / 2, -Size / 2, Size, Size);

    /// <summary>
    /// The number of the square, from 0 for A1 to 63 for H8. -1 if the tile does not belong to a board.
    /// </summary>
    [Authored]
    public int Index
    {
        get;
        set => Set(ref field, value);
    } = -1;

    /// <summary>The colour of the border. Transparent if there is none.</summary>
    [Authored]
    public Color BorderColor
    {
        get;
        set => Set(ref field, value);
    } = Color.Clear;

    /// <summary>
    /// The side without a border, because this tile and its neighbour share one border around both. Null if all sides
    /// have a border.
    /// </summary>
    [Authored]
    public Edge? BorderlessSide
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>The radius of the board's corners. Only the four corner tiles use it.</summary>
    [Authored]
    public float Radius
    {
        get;
        set => Set(ref field, value);
    }

    public event Action<ChessSquare>? Touched;

    /// <summary>Raised when the pointer that has touched this tile is lifted, wherever that happens.</summary>
    public event Action<Pointer>? Released;

    /// <summary>Raised when the mouse pointer enters the tile (true) or leaves it.</summary>
    public event Action<KivoChessTile, bool>? Hovered;

    /// <summary>Whether a click on the tile does something now.</summary>
    public bool CanClick { get; set; }

    /// <summary>
    /// Whether the tile shows that it can be clicked. A light tile is then a little darker, and a dark one lighter.
    /// </summary>
    public bool IsHighlighted
    {
        get;
        set => Set(ref field, value);
    }

    public override Rect Area => _area;

    /// <summary>Whether the tile is drawn over its neighbours, like the selected tile.</summary>
    public bool IsLifted
    {
        set => Order = value ? new DrawOrder(BoardSortingOrders.LiftedTile) : null;
    }

    public void OnPress(Pointer pointer) => Touched?.Invoke((ChessSquare)Index);

    public void OnRelease(Pointer pointer) => Released?.Invoke(pointer);

    public void OnEnter(Pointer pointer) => Hovered?.Invoke(this, true);

    public void OnLeave(Pointer pointer) => Hovered?.Invoke(this, false);

    protected override Rect? DrawnBounds => Area;

    protected override void Draw(in Pen pen)
    {
        pen.Fill(_area, Color, Radius, Corner);
        if (IsHighlighted)
            pen.Fill(_area, Color.G > MinGreenOfLightTile ? _darker : _lighter, Radius, Corner);
        if (BorderColor.A <= 0)
            return;
        if (Corner == Corners.None)
            pen.Frame(_area, BorderSize, BorderColor, BorderlessSide);
        else
            pen.Frame(_area, BorderSize, BorderColor, Radius, Corner);
    }

    private Corners Corner =>
        (ChessSquare)Index switch
        {
            ChessSquare.A1 => Corners.BottomLeft,
            ChessSquare.H1 => Corners.BottomRight,
            ChessSquare.A8 => Corners.TopLeft,
            ChessSquare.H8 => Corners.TopRight,
            _ => Corners.None,
        };
}
