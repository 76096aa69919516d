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
    private Vector2 _visualOffset; // distance of the picture from its final position, during GlideTo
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

    /// <summary>The current sorting order, which may be an override.</summary>
    public int SortingOrder => (Order ?? default).Order;

    public void SetActive(bool active) => Node.Active = active;

    public void SetPosition(Vector3 position) => Node.Position = position;

    /// <summary>
    /// Moves the piece to a position. Its picture follows with an animation, but callers do not have to wait for that.
    /// </summary>
    public void GlideTo(Vector3 position)
    {
        var offset = _visualOffset + new Vector2(Node.Position.X - position.X, Node.Position.Y - position.Y);
        SetPosition(position);
        _glide?.Stop();
        _glide = Tween
            .Value(1, 0, AnimationConstants.ReferenceMoveDuration, part => Set(ref _visualOffset, offset * part))
            .Ease(AnimationConstants.DefaultCurve)
            .EndWith(this);
        Set(ref _visualOffset, offset);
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
        Order = new(_layerOverride ?? normalOrder.Layer, _orderOverride ?? normalOrder.Order);
    }
}
