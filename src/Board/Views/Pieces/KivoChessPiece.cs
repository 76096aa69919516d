using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// A piece as the player sees it. Its place is a point inside the tile; the pivot sees to it that all pieces stand on one line.
/// </summary>
public sealed class KivoChessPiece : Visual
{
    private DrawOrder _own;
    private Tween? _glide;
    private Vector2 _visualOffset;        // how far from its place the piece is still seen
    private int? _orderOverride;
    private DrawLayer? _layerOverride;

    [Authored] public Picture? Picture { get; set => Set(ref field, value); }
    [Authored] public float Size { get; set => Set(ref field, value); }
    [Authored] public Vector2 Pivot { get; set => Set(ref field, value); }

    public override Rect Area => new(_visualOffset.X - Pivot.X * Size, _visualOffset.Y - Pivot.Y * Size, Size, Size);

    /// <summary>The order in which the piece is drawn now.</summary>
    public int SortingOrder => (Order ?? default).Order;

    public void SetActive(bool active) => Node.Active = active;
    public void SetPosition(Vector3 position) => Node.Position = position;

    /// <summary>Goes back where it came from. It stands there at once, so nobody has to wait, and is only seen to glide.</summary>
    public void GlideTo(Vector3 position)
    {
        var offset = _visualOffset + new Vector2(Node.Position.X - position.X, Node.Position.Y - position.Y);
        SetPosition(position);
        _glide?.Stop();
        _glide = Tween.Value(1, 0, AnimationConstants.ReferenceMoveDuration, part => Set(ref _visualOffset, offset * part)).Ease(AnimationConstants.DefaultCurve).EndWith(this);
        Set(ref _visualOffset, offset);
    }

    public void SetScale(float scale) => Node.Scale = new(scale);
    public void SetAlpha(float alpha) => Color = Color.WithAlpha(alpha);

    public void SetSortingOrder(int order) => SetOrder(_own with { Order = order });
    public void SetSortingLayer(DrawLayer layer) => SetOrder(_own with { Layer = layer });

    /// <summary>Wins over the piece's own order until it is taken back with null. Lessons raise pieces above the dimming.</summary>
    public void SetSortingOrderOverride(int? order)
    {
        _orderOverride = order;
        SetOrder(_own);
    }

    /// <inheritdoc cref="SetSortingOrderOverride"/>
    public void SetSortingLayerOverride(DrawLayer? layer)
    {
        _layerOverride = layer;
        SetOrder(_own);
    }

    // A copy begins with the order in which its original was drawn.
    protected override void OnCreated() => _own = Order ?? default;

    protected override void Draw(in Pen pen) => pen.Draw(Picture, Area, Color);

    private void SetOrder(DrawOrder own)
    {
        _own = own;
        Order = new(_layerOverride ?? own.Layer, _orderOverride ?? own.Order);
    }
}
