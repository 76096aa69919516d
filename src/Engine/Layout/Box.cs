using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// A node with a size. The anchors define an area of the parent box. The size is that of this area plus <see
/// cref="ExtraSize"/>, and <see cref="Offset"/> moves the box. Size and position are computed when they are read, so
/// they are always up to date.
/// </summary>
public class Box : Node
{
    private Anchors _anchors = Anchors.Center;
    private Vector2 _pivot = new(0.5f);
    private Vector2 _offset;
    private Vector2 _extraSize;
    private Vector2 _size;
    private Func<CanvasPlacement>? _placementByCamera;

    public Box(string name, Node? parent = null)
        : base(name, parent) { }

    internal Box(string name, World world)
        : base(name, world) { }

    /// <summary>
    /// Area of the parent that the box follows, as two corners. If both corners are the same, the box follows a point
    /// and keeps its size.
    /// </summary>
    public Anchors Anchors
    {
        get => _anchors;
        set => Set(ref _anchors, value);
    }

    /// <summary>
    /// Point about which the box rotates and scales, as a fraction of its size. Also the origin of its own space.
    /// </summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Set(ref _pivot, value);
    }

    /// <summary>Distance by which the box is moved from the position that its anchors define.</summary>
    public Vector2 Offset
    {
        get => _offset;
        set => Set(ref _offset, value, resizes: false);
    }

    /// <summary>
    /// Difference between the size of the box and that of the area between its anchors. If the anchors are a single
    /// point, this is the size of the box.
    /// </summary>
    public Vector2 ExtraSize
    {
        get => _extraSize;
        set
        {
            // Saves only the axis that changes. Code that changes one axis sets the other one to its old value, which
            // may come from a layout group and was not requested.
            if (value.X != _extraSize.X)
                RequestedSize = RequestedSize with { X = value.X };
            if (value.Y != _extraSize.Y)
                RequestedSize = RequestedSize with { Y = value.Y };
            Set(ref _extraSize, value);
        }
    }

    public Vector2 Size
    {
        get
        {
            UpdatePlace();
            return _size;
        }
    }

    /// <summary>Rectangle of the box in its own space, whose origin is the pivot.</summary>
    public Rect Rect
    {
        get
        {
            var size = Size;
            return new(-_pivot.X * size.X, -_pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>Distances of the box's edges from the edges of the area between its anchors, inwards.</summary>
    public Insets Insets
    {
        get
        {
            var low = _offset - _extraSize * _pivot;
            var high = low + _extraSize;
            return new(low.X, -high.Y, -high.X, low.Y);
        }
        set
        {
            ExtraSize = new(-value.Width, -value.Height);
            Offset = new Vector2(value.Left, value.Bottom) + _extraSize * _pivot;
        }
    }

    /// <summary>
    /// The last <see cref="ExtraSize"/> that was set by code or a template. Layout groups measure with it, not with the
    /// sizes that they set themselves.
    /// </summary>
    internal Vector2 RequestedSize { get; private set; }

    /// <summary>Sets the size along one axis, whatever the anchors are.</summary>
    public void SetSize(Axis axis, float size)
    {
        ExtraSize = _extraSize.With(axis, size - SpannedSize(axis));
        if (RequestedSize.Get(axis) == size)
            return;
        RequestedSize = RequestedSize.With(axis, size);
        World.Layout.Changed(this);
    }

    /// <summary>Ties the box to one edge of its parent, with a distance and a size.</summary>
    public void Place(Edge edge, float inset, float size)
    {
        var axis = edge is Edge.Left or Edge.Right ? Axis.Horizontal : Axis.Vertical;
        var far = edge is Edge.Right or Edge.Top;
        var anchor = far ? 1 : 0;
        var pivot = _pivot.Get(axis);
        Anchors = new(_anchors.Min.With(axis, anchor), _anchors.Max.With(axis, anchor));
        ExtraSize = _extraSize.With(axis, size);
        Offset = _offset.With(axis, far ? -inset - size * (1 - pivot) : inset + size * pivot);
    }

    /// <summary>Makes the box cover its parent exactly.</summary>
    public void FillParent()
    {
        Anchors = Anchors.Fill;
        Insets = default;
    }

    /// <summary>Writes the corners in world space: bottom left, top left, top right, bottom right.</summary>
    public void Corners(Span<Vector3> world)
    {
        var (rect, toWorld, depth) = (Rect, ToWorld, WorldDepth);
        world[0] = Corner(rect.Left, rect.Bottom);
        world[1] = Corner(rect.Left, rect.Top);
        world[2] = Corner(rect.Right, rect.Top);
        world[3] = Corner(rect.Right, rect.Bottom);

        Vector3 Corner(float x, float y) => new(Vector2.Transform(new(x, y), toWorld), depth);
    }

    /// <summary>Converts a point from world space to the box's own space.</summary>
    public Vector2 ToLocal(Vector3 world) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(new(world.X, world.Y), back) : default;

    /// <summary>
    /// Updates the layout of this box and of the groups around it at once, before the method returns.
    /// </summary>
    public void LayOutNow() => World.Layout.LayOutNow(this);

    /// <summary>
    /// Sets position and size for a layout group. <paramref name="start"/> is the distance of the left or lower edge
    /// from the parent's. <see cref="RequestedSize"/> does not change, so that a row that has grown can shrink again.
    /// </summary>
    internal void Arrange(Axis axis, float start, float size)
    {
        var parent = ParentSize(axis);
        var (min, max, pivot) = (_anchors.Min.Get(axis), _anchors.Max.Get(axis), _pivot.Get(axis));
        var anchor = parent * (min + (max - min) * pivot);
        Resize(axis, size);
        Set(ref _offset, _offset.With(axis, start + size * pivot - anchor), resizes: false);
    }

    /// <summary>Sets the size for a layout group. The box grows or shrinks about its pivot.</summary>
    internal void Resize(Axis axis, float size) =>
        Set(ref _extraSize, _extraSize.With(axis, size - SpannedSize(axis)), resizes: false);

    /// <summary>Lets the camera decide about size and position of the box. Null lets the parent decide again.</summary>
    internal void PlaceByCamera(Func<CanvasPlacement>? camera)
    {
        _placementByCamera = camera;
        PlaceChanged();
    }

    private protected override Node CreateSameKind() =>
        new Box(Name, World)
        {
            _anchors = _anchors,
            _pivot = _pivot,
            _offset = _offset,
            _extraSize = _extraSize,
            RequestedSize = RequestedSize,
        };

    private protected override CanvasPlacement? PlacementByCamera => _placementByCamera?.Invoke();

    private protected override void UpdateSize() =>
        _size = _placementByCamera is { } camera
            ? camera().Size
            : new(SpannedSize(Axis.Horizontal) + _extraSize.X, SpannedSize(Axis.Vertical) + _extraSize.Y);

    private protected override Vector3 GetLocalPosition(Vector3 stored) => new(AnchorPosition + _offset, stored.Z);

    private protected override void SetLocalPosition(ref Vector3 stored, Vector3 value)
    {
        stored.Z = value.Z;
        _offset = new Vector2(value.X, value.Y) - AnchorPosition;
    }

    /// <summary>Position of the pivot without offset, in the parent's space.</summary>
    private Vector2 AnchorPosition =>
        Parent is Box parent ? (_anchors.Min + _anchors.Span * _pivot - parent._pivot) * parent.Size : Vector2.Zero;

    private float SpannedSize(Axis axis) => ParentSize(axis) * _anchors.Span.Get(axis);

    private float ParentSize(Axis axis) => Parent is Box parent ? parent.Size.Get(axis) : 0;

    private void Set<T>(ref T field, T value, bool resizes = true)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        PlaceChanged();
        if (resizes)
            World.Layout.Changed(this);
    }
}
