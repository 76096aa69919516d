using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Scrolls content that is larger than its view: by finger or mouse, wheel, keys and code. Content continues to move
/// when it is released, and returns softly from beyond its ends.
/// </summary>
[PackSafe]
public class ScrollArea : Component, IPressInterceptor, IDrag, IWheel, IKeyScroll, ILateFrameHook, ISizeHook
{
    /// <summary>Distance for one step of the wheel and for an arrow key, in units.</summary>
    private const float WheelStep = 100;

    /// <summary>
    /// Part of the view by which a key for paging scrolls. The rest stays visible, so that the player finds the place
    /// again.
    /// </summary>
    private const float PageShare = 0.9f;

    /// <summary>Content that is hidden by less than this, in units, needs no scroll bar.</summary>
    private const float MinRangeForBar = 4;

    private ScrollMotion _horizontalMotion;
    private ScrollMotion _verticalMotion;
    private Pointer? _finger;
    private Vector2 _fingerAtGrab;

    // Position of the content at the start of a drag, without the resistance beyond its ends: there the content moves
    // less than the finger.
    private Vector2 _contentAtGrab;

    // Offset that this area has set last; a different one means that other code is moving the content.
    private Vector2 _lastOffset;
    private (Vector2, Vector2, Vector2) _reportedState;
    private float _lastViewHeight;
    private Tween? _scrollTween;
    private ScrollBar? _bar;

    [Authored]
    public Box? Content
    {
        get;
        set
        {
            field = value;
            WatchSizes();
        }
    }

    /// <summary>Directions in which finger, wheel and keys can move the content. Code can always do so.</summary>
    [Authored]
    public bool Horizontal { get; set; }

    [Authored]
    public bool Vertical { get; set; }

    /// <summary>
    /// Whether a scroll bar may show how far the content is scrolled. Switched off for maps, which are pictures and not
    /// lists.
    /// </summary>
    [Authored]
    public bool HasBar { get; set; } = true;

    /// <summary>
    /// Raised when the content has moved, or its size or that of the view has changed. Not raised while the area is
    /// disabled.
    /// </summary>
    public event Action? Changed;

    /// <summary>
    /// Scroll position from 0 to 1 in each direction: from the left, and from the bottom, so that 1 is the top. Content
    /// that fits into its view is always at its start.
    /// </summary>
    public Vector2 Position
    {
        get
        {
            if (Content is null)
                return new(0, 1);
            var (first, last) = OffsetLimits;
            return new(Part(Axis.Horizontal, 0), Part(Axis.Vertical, 1));

            float Part(Axis axis, float beginning)
            {
                var (from, to) = (last.Get(axis), first.Get(axis));
                return from > to ? Math.Clamp((from - Content.Offset.Get(axis)) / (from - to), 0, 1) : beginning;
            }
        }
        set
        {
            if (Content is null)
                return;
            var (first, last) = OffsetLimits;
            var asked = Vector2.Lerp(last, first, Vector2.Clamp(value, Vector2.Zero, Vector2.One));
            Stop();
            MoveTo(new(first.X < last.X ? asked.X : Content.Offset.X, first.Y < last.Y ? asked.Y : Content.Offset.Y));
            _lastOffset = Content.Offset;
        }
    }

    /// <summary>
    /// Scrolled distance in units, from the left and from the top. While a finger pulls the content beyond its ends,
    /// this is below 0 or above <see cref="Range"/>. Code cannot set such values.
    /// </summary>
    public Vector2 ScrollOffset
    {
        get
        {
            if (Content is null)
                return default;
            var (first, last) = OffsetLimits;
            return new(last.X - Content.Offset.X, Content.Offset.Y - first.Y);
        }
        set
        {
            Stop();
            MoveToScrollOffset(value);
        }
    }

    /// <summary>Size of the content that is outside the view.</summary>
    public Vector2 Range =>
        Content is null ? default
        : OffsetLimits is var (first, last) ? last - first
        : default;

    /// <summary>
    /// Scrolls smoothly to a distance. A finger on the content or <see cref="Stop"/> ends the motion early.
    /// </summary>
    public Tween GlideTo(Vector2 scrolled, float seconds)
    {
        Stop();
        var from = ScrollOffset;
        return _scrollTween = Tween
            .Value(0, 1, seconds, way => MoveToScrollOffset(Vector2.Lerp(from, scrolled, way)))
            .RealTime()
            .EndWith(this);
    }

    /// <summary>Stops each motion of the content where it is.</summary>
    public void Stop()
    {
        _horizontalMotion = default;
        _verticalMotion = default;
        _scrollTween?.Stop();
        _scrollTween = null;
    }

    /// <summary>
    /// Stops fast content when a finger touches it, and returns whether it did. That touch then does nothing else.
    /// </summary>
    public virtual bool TryInterceptPress(Pointer pointer)
    {
        var running = _horizontalMotion.IsFast || _verticalMotion.IsFast || _scrollTween is { Playing: true };
        Stop();
        return running;
    }

    public virtual void OnDragBegin(Pointer pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (!(way.X > way.Y ? Horizontal : Vertical) && pointer.PassOn())
            return;
        if (Content is null)
            return;
        Stop();
        var ((first, last), view) = (OffsetLimits, View.Size);
        _finger = pointer;
        _fingerAtGrab = pointer.PositionIn(View);
        _lastOffset = Content.Offset;
        _contentAtGrab = new(
            ScrollMotion.Unstretch(_lastOffset.X, first.X, last.X, view.X),
            ScrollMotion.Unstretch(_lastOffset.Y, first.Y, last.Y, view.Y)
        );
    }

    public virtual void OnDrag(Pointer pointer)
    {
        if (_finger != pointer || Content is null)
            return;
        var ((first, last), view) = (OffsetLimits, View.Size);
        var asked = _contentAtGrab + pointer.PositionIn(View) - _fingerAtGrab;
        MoveTo(
            new(
                Horizontal && first.X < last.X
                    ? ScrollMotion.Stretch(asked.X, first.X, last.X, view.X)
                    : Content.Offset.X,
                Vertical && first.Y < last.Y ? ScrollMotion.Stretch(asked.Y, first.Y, last.Y, view.Y) : Content.Offset.Y
            )
        );
    }

    public virtual void OnDragEnd(Pointer pointer)
    {
        if (_finger == pointer)
            _finger = null;
    }

    /// <summary>
    /// Scrolls by the wheel. An ordinary wheel also moves content that only scrolls horizontally. If this area cannot
    /// scroll in that direction, one around it gets the wheel.
    /// </summary>
    public virtual void OnWheel(Pointer pointer)
    {
        var steps = pointer.Wheel;
        if (!Vertical && steps.X == 0)
            steps.X = -steps.Y;
        var way = MathF.Abs(steps.X) > MathF.Abs(steps.Y) ? Axis.Horizontal : Axis.Vertical;
        if (!CanScroll(way) && pointer.PassOn())
            return;
        if (Horizontal)
            _horizontalMotion.AddWheelSteps(-steps.X * WheelStep);
        if (Vertical)
            _verticalMotion.AddWheelSteps(-steps.Y * WheelStep);
    }

    public virtual bool OnScrollKey(Key key)
    {
        var way = key is Key.Left or Key.Right ? Axis.Horizontal : Axis.Vertical;
        if (!CanScroll(way))
            return false;
        var page = View.Size.Y * PageShare;
        if (way == Axis.Horizontal)
            _horizontalMotion.AddWheelSteps(key == Key.Left ? WheelStep : -WheelStep);
        else
            _verticalMotion.AddWheelSteps(
                key switch
                {
                    Key.Up => -WheelStep,
                    Key.Down => WheelStep,
                    Key.PageUp => -page,
                    Key.PageDown => page,
                    Key.Home => -Range.Y,
                    _ => Range.Y,
                }
            );
        return true;
    }

    protected override void OnCreated() => WatchSizes();

    protected override void OnDeactivated()
    {
        _finger = null;
        Stop();
    }

    public virtual void OnLateFrame()
    {
        if (Content is null)
            return;
        var seconds = World.Clock.RealDelta;
        if (_finger is not null)
        {
            _horizontalMotion.TrackFinger(Content.Offset.X - _lastOffset.X, seconds);
            _verticalMotion.TrackFinger(Content.Offset.Y - _lastOffset.Y, seconds);
        }
        else if (Content.Offset != _lastOffset)
            Stop();
        else
        {
            var (first, last) = OffsetLimits;
            Content.Offset = new(
                Horizontal ? _horizontalMotion.Advance(_lastOffset.X, first.X, last.X, seconds) : _lastOffset.X,
                Vertical ? _verticalMotion.Advance(_lastOffset.Y, first.Y, last.Y, seconds) : _lastOffset.Y
            );
        }
        _lastOffset = Content.Offset;
        ReportChange();
        ShowBar();
    }

    /// <summary>
    /// Moves content that has become shorter back into its view before the next frame, so that no empty strip is
    /// visible.
    /// </summary>
    public virtual void OnSizeChanged()
    {
        if (Content is null)
            return;
        if (_finger is null)
        {
            var (first, last) = OffsetLimits;
            var inside = Vector2.Clamp(Content.Offset, first, last);
            if (inside != Content.Offset)
            {
                // Stops the motion, because the content is moved back at once.
                _horizontalMotion = default;
                _verticalMotion = default;
            }
            Content.Offset = _lastOffset = new(
                Horizontal ? inside.X : Content.Offset.X,
                Vertical ? inside.Y : Content.Offset.Y
            );
        }
        ReportChange();
    }

    private bool CanScroll(Axis way) =>
        Content is not null && (way == Axis.Horizontal ? Horizontal : Vertical) && Range.Get(way) > 0;

    /// <summary>
    /// Shows a scroll bar beside a list that is longer than its view. Phones have none. Hides the bar while the height
    /// of the view changes, because the list may fit in the end.
    /// </summary>
    private void ShowBar()
    {
        if (!Vertical || !HasBar || !World.Screen.Profile.CanRotate)
            return;
        var (hidden, height) = (Range.Y, View.Size.Y);
        var isNeeded = hidden >= MinRangeForBar && height == _lastViewHeight;
        _lastViewHeight = height;
        if (_bar is null && !isNeeded)
            return;
        _bar ??= ScrollBar.GetOrCreate(View, this);
        _bar.Show(isNeeded ? height : 0, hidden, ScrollOffset.Y);
    }

    /// <summary>
    /// Box through which the content is visible: the content's parent, which may be further inside than the area
    /// itself.
    /// </summary>
    private Box View => Content?.Parent as Box ?? Box;

    /// <summary>
    /// Lowest and highest offset without an empty strip. Content that fits into its view has a single offset, which
    /// depends on its pivot.
    /// </summary>
    private (Vector2 First, Vector2 Last) OffsetLimits
    {
        get
        {
            var (content, view) = (Content!, View.Size);
            var hidden = content.Size - view;
            var atLowEdge =
                content.Pivot * content.Size - (content.Anchors.Min + content.Anchors.Span * content.Pivot) * view;
            var first = atLowEdge - hidden;
            var resting = atLowEdge - hidden * content.Pivot;
            return (
                new(hidden.X > 0 ? first.X : resting.X, hidden.Y > 0 ? first.Y : resting.Y),
                new(hidden.X > 0 ? atLowEdge.X : resting.X, hidden.Y > 0 ? atLowEdge.Y : resting.Y)
            );
        }
    }

    private void MoveToScrollOffset(Vector2 scrolled)
    {
        if (Content is null)
            return;
        var (first, last) = OffsetLimits;
        scrolled = Vector2.Clamp(scrolled, Vector2.Zero, last - first);
        MoveTo(
            new(
                Horizontal || first.X < last.X ? last.X - scrolled.X : Content.Offset.X,
                Vertical || first.Y < last.Y ? first.Y + scrolled.Y : Content.Offset.Y
            )
        );
        _lastOffset = Content.Offset;
    }

    private void MoveTo(Vector2 offset)
    {
        Content!.Offset = offset;
        ReportChange();
    }

    private void ReportChange()
    {
        var (first, last) = OffsetLimits;
        var now = (Content!.Offset, first, last);
        if (!On || now == _reportedState)
            return;
        _reportedState = now;
        Changed?.Invoke();
    }

    private void WatchSizes()
    {
        if (!Created || Content is null)
            return;
        World.Layout.AddSizeHook(this, Content);
        if (View != Box)
            World.Layout.AddSizeHook(this, View);
    }
}
