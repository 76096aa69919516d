namespace KivoChess.Engine;

/// <summary>
/// The slim bar at the right edge of a long list. It shows which part of the list is visible, and can be dragged.
/// </summary>
internal sealed class ScrollBar : Visual, IPress, IDrag, IClickTarget
{
    private const float Width = 5;
    private const float Margin = 3;
    private const float MinHandleHeight = 32;

    /// <summary>
    /// Distance of the bar from the upper and lower end of the list, because the corners of a sheet may be rounded.
    /// </summary>
    private const float EndMargin = 20;

    /// <summary>Width that can be touched, in units.</summary>
    private const float TouchWidth = 14;

    // Grey is visible on the light and on the dark theme.
    private static readonly Color _resting = new(0.5f, 0.55f, 0.62f, 0.45f);
    private static readonly Color _used = new(0.5f, 0.55f, 0.62f, 0.9f);

    private ScrollArea _area = null!;
    private Rect _handle; // in the space of the box
    private float _scrollPerUnit; // distance of the content for each unit that the handle moves
    private float _pressPosition;
    private float _scrollOffsetAtPress;
    private bool _isHeld;
    private bool _isHovered;

    public bool CanClick => true;

    /// <summary>Area of the handle, which alone takes touches. Touches beside the handle reach the list.</summary>
    public override Rect Area => _handle;

    protected internal override Rect? DrawnBounds => Area;

    /// <summary>Returns the bar of a view, and creates it if there is none yet.</summary>
    public static ScrollBar GetOrCreate(Box view, ScrollArea area)
    {
        foreach (var child in view.Children)
            if (child.Get<ScrollBar>() is { } existing)
                return existing.AttachTo(area);
        var box = new Box("ScrollBar", view)
        {
            Anchors = new(new(1, 0), new(1, 1)),
            Pivot = new(1, 0.5f),
            ExtraSize = new(TouchWidth, 0),
        };
        return box.Add<ScrollBar>().AttachTo(area);
    }

    /// <param name="view">Height of the visible part, or 0 to hide the bar.</param>
    /// <param name="hidden">How much higher the whole list is.</param>
    /// <param name="scrolled">Distance of the visible part from the list's top.</param>
    public void Show(float view, float hidden, float scrolled)
    {
        TakesTouches = view > 0;
        var (box, track) = (Box.Rect, view - 2 * EndMargin);
        var height = MathF.Min(MathF.Max(track * view / (view + hidden), MinHandleHeight), track);
        _scrollPerUnit = track > height ? hidden / (track - height) : 0;
        var top = box.Top - EndMargin - Math.Clamp(scrolled / MathF.Max(hidden, 1), 0, 1) * (track - height);
        Set(ref _handle, view > 0 ? new Rect(box.Left, top - height, TouchWidth, height) : default);
    }

    public void OnEnter(Pointer pointer) => SetUse(ref _isHovered, true);

    public void OnLeave(Pointer pointer) => SetUse(ref _isHovered, false);

    public void OnPress(Pointer pointer)
    {
        _pressPosition = pointer.PositionIn(Box).Y;
        _scrollOffsetAtPress = _area.ScrollOffset.Y;
        SetUse(ref _isHeld, true);
    }

    public void OnRelease(Pointer pointer) => SetUse(ref _isHeld, false);

    public void OnDragBegin(Pointer pointer) { }

    public void OnDragEnd(Pointer pointer) { }

    public void OnDrag(Pointer pointer) =>
        _area.ScrollOffset = _area.ScrollOffset with
        {
            Y = _scrollOffsetAtPress + (_pressPosition - pointer.PositionIn(Box).Y) * _scrollPerUnit,
        };

    protected override void Draw(in Pen pen)
    {
        if (_handle.Height > 0)
            pen.Fill(
                new(_handle.Right - Margin - Width, _handle.Bottom, Width, _handle.Height),
                Color,
                Width / 2,
                Corners.All
            );
    }

    private ScrollBar AttachTo(ScrollArea area)
    {
        _area = area;
        Color = _resting;
        return this;
    }

    private void SetUse(ref bool use, bool isUsed)
    {
        use = isUsed;
        Color = _isHeld || _isHovered ? _used : _resting;
    }
}
