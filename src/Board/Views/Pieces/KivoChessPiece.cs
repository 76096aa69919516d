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
    private Vector2 _behind;        // how far from its place the piece is still seen
    private int? _orderOverride;
    private DrawLayer? _layerOverride;

    [Authored] public Picture? Picture { get; set => Set(ref field, value); }
    [Authored] public float Size { get; set => Set(ref field, value); }
    [Authored] public Vector2 Pivot { get; set => Set(ref field, value); }

    public override Rect Area => new(_behind.X - Pivot.X * Size, _behind.Y - Pivot.Y * Size, Size, Size);

    /// <summary>The order in which the piece is drawn now.</summary>
    public int SortingOrder => (Order ?? default).Order;

    public void SetActive(bool active) => Node.Active = active;
    public void SetPosition(Vector3 position) => Node.Position = position;

    /// <summary>Goes back where it came from. It stands there at once, so nobody has to wait, and is only seen to glide.</summary>
    public void GlideTo(Vector3 position)
    {
        var way = _behind + new Vector2(Node.Position.X - position.X, Node.Position.Y - position.Y);
        SetPosition(position);
        _glide?.Stop();
        _glide = Tween.Value(1, 0, AnimationConstants.ReferenceMoveDuration, part => Set(ref _behind, way * part)).Ease(AnimationConstants.DefaultCurve).EndWith(this);
        Set(ref _behind, way);
    }

    public void SetScale(float scale) => Node.Scale = new(scale);
    public void SetAlpha(float alpha) => Color = Color.WithAlpha(alpha);

    public void SetSortingOrder(int order) => Sort(_own with { Order = order });
    public void SetSortingLayer(DrawLayer layer) => Sort(_own with { Layer = layer });

    /// <summary>Wins over the piece's own order until it is taken back with null. Lessons raise pieces above the dimming.</summary>
    public void SetSortingOrderOverride(int? order)
    {
        _orderOverride = order;
        Sort(_own);
    }

    /// <inheritdoc cref="SetSortingOrderOverride"/>
    public void SetSortingLayerOverride(DrawLayer? layer)
    {
        _layerOverride = layer;
        Sort(_own);
    }

    // A copy begins with the order in which its original was drawn.
    protected override void OnCreated() => _own = Order ?? default;

    protected override void Draw(in Pen pen) => pen.Draw(Picture, Area, Color);

    private void Sort(DrawOrder own)
    {
        _own = own;
        Order = new(_layerOverride ?? own.Layer, _orderOverride ?? own.Order);
    }
}
