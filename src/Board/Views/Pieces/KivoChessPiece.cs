using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// A visible piece. The pivot of its picture is chosen so that all pieces of a row stand on one line.
/// </summary>
public sealed class KivoChessPiece : Visual
{
    private DrawOrder _normalOrder;
    private Tween? _glide;
    private Vector2 _visualOffset; // distance of the picture from the piece's position, while it glides or is dragged
    private int? _orderOverride;
    private DrawLayer? _layerOverride;

    [Authored]
    public Picture? Picture
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public float Size
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public Vector2 Pivot
    {
        get;
        set => Set(ref field, value);
    }

    public override Rect Area => new(_visualOffset.X - Pivot.X * Size, _visualOffset.Y - Pivot.Y * Size, Size, Size);

    /// <summary>
    /// Sorting order of the piece on its square, or the order that <see cref="SetSortingOrderOverride"/> has set
    /// instead.
    /// </summary>
    public int SortingOrder => _orderOverride ?? _normalOrder.Order;

    /// <summary>Whether the player drags the piece.</summary>
    public bool IsDragged { get; private set; }

    /// <summary>
    /// Whether the piece is drawn above everything else on the board: from the start of a drag until it is on a square
    /// again.
    /// </summary>
    private bool IsRaised
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            SetOrder(_normalOrder);
        }
    }

    /// <summary>Position at which the player sees the piece.</summary>
    public Vector2 VisiblePosition => new Vector2(Node.Position.X, Node.Position.Y) + _visualOffset;

    public void SetActive(bool active) => Node.Active = active;

    public void SetPosition(Vector3 position) => Node.Position = position;

    /// <summary>
    /// Moves the piece to a position. Its picture follows with an animation, but callers do not have to wait for that.
    /// </summary>
    public void GlideTo(Vector3 position, float seconds = AnimationConstants.ReferenceMoveDuration)
    {
        var offset = VisiblePosition - new Vector2(position.X, position.Y);
        SetPosition(position);
        _glide?.Stop();
        _glide = Tween
            .Value(1, 0, seconds, part => Set(ref _visualOffset, offset * part))
            .Ease(AnimationConstants.DefaultCurve)
            .EndWith(this)
            .OnDone(() => IsRaised = false);
        Set(ref _visualOffset, offset);
    }

    /// <summary>
    /// Shows the piece at another position, above everything else on the board. It still belongs to its square.
    /// </summary>
    public void DragTo(Vector2 position)
    {
        _glide?.Stop();
        IsDragged = true;
        IsRaised = true;
        Set(ref _visualOffset, position - new Vector2(Node.Position.X, Node.Position.Y));
    }

    /// <summary>Ends a drag: the piece glides back to its square.</summary>
    public void ReturnToSquare()
    {
        IsDragged = false;
        GlideTo(Node.Position, AnimationConstants.ReturnDuration);
    }

    /// <summary>Ends a drag: the piece stays where the player sees it.</summary>
    public void Drop()
    {
        IsDragged = false;
        SetPosition(new(VisiblePosition, Node.Position.Z));
        Set(ref _visualOffset, default);
        IsRaised = false;
    }

    public void SetScale(float scale) => Node.Scale = new(scale);

    public void SetAlpha(float alpha) => Color = Color.WithAlpha(alpha);

    public void SetSortingOrder(int order) => SetOrder(_normalOrder with { Order = order });

    public void SetSortingLayer(DrawLayer layer) => SetOrder(_normalOrder with { Layer = layer });

    /// <summary>
    /// Sets another sorting order, or restores the normal one if it is null. The tutorial uses this to show pieces
    /// above its dark overlay.
    /// </summary>
    public void SetSortingOrderOverride(int? order)
    {
        _orderOverride = order;
        SetOrder(_normalOrder);
    }

    /// <inheritdoc cref="SetSortingOrderOverride"/>
    public void SetSortingLayerOverride(DrawLayer? layer)
    {
        _layerOverride = layer;
        SetOrder(_normalOrder);
    }

    // A copy starts with the current order of the original.
    protected override void OnCreated() => _normalOrder = Order ?? default;

    protected override Rect? DrawnBounds => Area;

    protected override void Draw(in Pen pen) => pen.Draw(Picture, Area, Color);

    private void SetOrder(DrawOrder normalOrder)
    {
        _normalOrder = normalOrder;
        Order = new(_layerOverride ?? normalOrder.Layer, IsRaised ? BoardSortingOrders.DraggedPiece : SortingOrder);
    }
}
