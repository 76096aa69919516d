using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Moves content that is larger than the box around it: by finger or mouse, with a run-out and soft ends, by wheel, and by code.
/// </summary>
[PackSafe]
public class ScrollArea : Component, ICatch, IDrag, IWheel, IKeyScroll, ILateHook, ISizeHook
{
    /// <summary>Distance for one notch of the wheel and for an arrow key, in units.</summary>
    private const float WheelStep = 100;

    /// <summary>Part of the view by which a key for paging scrolls. The rest stays visible, so that the player finds the place again.</summary>
    private const float PageShare = 0.9f;

    /// <summary>Content that is hidden by less than this, in units, needs no scroll bar.</summary>
    private const float MinHidden = 4;

    private ScrollMotion _horizontalMotion, _verticalMotion;
    private Pointer? _finger;
    private Vector2 _fingerAtGrab, _contentAtGrab;       // the finger in the view's space, and where the content would be if it did not stretch
    private Vector2 _lastOffset;                      // where the content was left; if it is found elsewhere, somebody else moves it
    private (Vector2, Vector2, Vector2) _reportedState;
    private Tween? _scrollTween;
    private ScrollBar? _bar;

    [Authored] public Box? Content { get; set { field = value; WatchSizes(); } }

    /// <summary>Which ways hand and wheel may move the content. Code always may.</summary>
    [Authored] public bool Horizontal { get; set; }
    [Authored] public bool Vertical { get; set; }

    /// <summary>Whether a scroll bar may show how far the content is scrolled. A landscape needs none, because it is a picture and not a list.</summary>
    [Authored] public bool HasBar { get; set; } = true;

    /// <summary>The content moved, or got more or less room to move in, whoever did it. Silent while the area is disabled.</summary>
    public event Action? Changed;

    /// <summary>
    /// How far the content is scrolled, from 0 to 1 each: from the left, and from the bottom, so that 1 is the top.
    /// Content no larger than its view is always at its beginning, and stays there.
    /// </summary>
    public Vector2 Position
    {
        get
        {
            if (Content is null) return new(0, 1);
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
            if (Content is null) return;
            var (first, last) = OffsetLimits;
            var asked = Vector2.Lerp(last, first, Vector2.Clamp(value, Vector2.Zero, Vector2.One));
            Stop();
            MoveTo(new(first.X < last.X ? asked.X : Content.Offset.X, first.Y < last.Y ? asked.Y : Content.Offset.Y));
            _lastOffset = Content.Offset;
        }
    }

    /// <summary>
    /// The same in units, from the left and from the top. Less than 0, or more than <see cref="Range"/>, while a finger pulls the
    /// content beyond its ends; code cannot.
    /// </summary>
    public Vector2 Scrolled
    {
        get
        {
            if (Content is null) return default;
            var (first, last) = OffsetLimits;
            return new(last.X - Content.Offset.X, Content.Offset.Y - first.Y);
        }
        set
        {
            Stop();
            MoveToScrolled(value);
        }
    }

    /// <summary>How much of the content lies outside of the view.</summary>
    public Vector2 Range => Content is null ? default : OffsetLimits is var (first, last) ? last - first : default;

    /// <summary>Scrolls there. A finger on the content, or <see cref="Stop"/>, ends it on the way.</summary>
    public Tween GlideTo(Vector2 scrolled, float seconds)
    {
        Stop();
        var from = Scrolled;
        return _scrollTween = Tween.Value(0, 1, seconds, way => MoveToScrolled(Vector2.Lerp(from, scrolled, way))).RealTime().EndWith(this);
    }

    /// <summary>Ends every movement at once, where it is.</summary>
    public void Stop()
    {
        (_horizontalMotion, _verticalMotion) = (default, default);
        _scrollTween?.Stop();
        _scrollTween = null;
    }

    /// <summary>A finger stops content that runs, and does nothing else.</summary>
    public virtual bool OnCatch(Pointer pointer)
    {
        var running = _horizontalMotion.IsFast || _verticalMotion.IsFast || _scrollTween is { Playing: true };
        Stop();
        return running;
    }

    public virtual void OnDragBegin(Pointer pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.PressedAt);
        if (!(way.X > way.Y ? Horizontal : Vertical) && pointer.HandOn()) return;
        if (Content is null) return;
        Stop();
        var ((first, last), view) = (OffsetLimits, View.Size);
        _finger = pointer;
        _fingerAtGrab = pointer.In(View);
        _lastOffset = Content.Offset;
        _contentAtGrab = new(ScrollMotion.Unstretch(_lastOffset.X, first.X, last.X, view.X), ScrollMotion.Unstretch(_lastOffset.Y, first.Y, last.Y, view.Y));
    }

    public virtual void OnDrag(Pointer pointer)
    {
        if (_finger != pointer || Content is null) return;
        var ((first, last), view) = (OffsetLimits, View.Size);
        var asked = _contentAtGrab + pointer.In(View) - _fingerAtGrab;
        MoveTo(new(
            Horizontal && first.X < last.X ? ScrollMotion.Stretch(asked.X, first.X, last.X, view.X) : Content.Offset.X,
            Vertical && first.Y < last.Y ? ScrollMotion.Stretch(asked.Y, first.Y, last.Y, view.Y) : Content.Offset.Y));
    }

    public virtual void OnDragEnd(Pointer pointer)
    {
        if (_finger == pointer) _finger = null;
    }

    /// <summary>
    /// Moves the content by the wheel. An ordinary wheel also moves what only goes sideways. Leaves the wheel to an area around this one if this one
    /// cannot move that way.
    /// </summary>
    public virtual void OnWheel(Pointer pointer)
    {
        var steps = pointer.Wheel;
        if (!Vertical && steps.X == 0) steps.X = -steps.Y;
        var way = MathF.Abs(steps.X) > MathF.Abs(steps.Y) ? Axis.Horizontal : Axis.Vertical;
        if (!CanScroll(way) && pointer.HandOn()) return;
        if (Horizontal) _horizontalMotion.AddWheelSteps(-steps.X * WheelStep);
        if (Vertical) _verticalMotion.AddWheelSteps(-steps.Y * WheelStep);
    }

    public virtual bool OnScrollKey(Key key)
    {
        var way = key is Key.Left or Key.Right ? Axis.Horizontal : Axis.Vertical;
        if (!CanScroll(way)) return false;
        var page = View.Size.Y * PageShare;
        if (way == Axis.Horizontal) _horizontalMotion.AddWheelSteps(key == Key.Left ? WheelStep : -WheelStep);
        else _verticalMotion.AddWheelSteps(key switch
        {
            Key.Up => -WheelStep,
            Key.Down => WheelStep,
            Key.PageUp => -page,
            Key.PageDown => page,
            Key.Home => -Range.Y,
            _ => Range.Y,
        });
        return true;
    }

    protected override void OnCreated() => WatchSizes();

    protected override void OnDeactivated()
    {
        _finger = null;
        Stop();
    }

    public virtual void OnLate()
    {
        if (Content is null) return;
        var seconds = World.Clock.RealDelta;
        if (_finger is not null)
        {
            _horizontalMotion.TrackFinger(Content.Offset.X - _lastOffset.X, seconds);
            _verticalMotion.TrackFinger(Content.Offset.Y - _lastOffset.Y, seconds);
        }
        else if (Content.Offset != _lastOffset) Stop();
        else
        {
            var (first, last) = OffsetLimits;
            Content.Offset = new(
                Horizontal ? _horizontalMotion.Advance(_lastOffset.X, first.X, last.X, seconds) : _lastOffset.X,
                Vertical ? _verticalMotion.Advance(_lastOffset.Y, first.Y, last.Y, seconds) : _lastOffset.Y);
        }
        _lastOffset = Content.Offset;
        ReportChange();
        ShowBar();
    }

    /// <summary>Content that became shorter must not leave an empty strip, not even for one picture.</summary>
    public virtual void OnSizeChanged()
    {
        if (Content is null) return;
        if (_finger is null)
        {
            var (first, last) = OffsetLimits;
            var inside = Vector2.Clamp(Content.Offset, first, last);
            if (inside != Content.Offset) (_horizontalMotion, _verticalMotion) = (default, default);       // the way back is done in one step
            Content.Offset = _lastOffset = new(Horizontal ? inside.X : Content.Offset.X, Vertical ? inside.Y : Content.Offset.Y);
        }
        ReportChange();
    }

    private bool CanScroll(Axis way) => Content is not null && (way == Axis.Horizontal ? Horizontal : Vertical) && Range.Get(way) > 0;

    /// <summary>Shows a scroll bar beside a list that is longer than its view. Phones have none.</summary>
    private void ShowBar()
    {
        if (!Vertical || !HasBar || !World.Screen.Profile.Turns) return;
        var hidden = Range.Y;
        if (_bar is null && hidden < MinHidden) return;
        _bar ??= ScrollBar.GetOrCreate(View, this);
        _bar.Show(hidden < MinHidden ? 0 : View.Size.Y, hidden, Scrolled.Y);
    }

    /// <summary>The box through which the content is seen: its parent, which may lie further in than the area itself.</summary>
    private Box View => Content?.Parent as Box ?? Box;

    /// <summary>The lowest and the highest offset that leave no empty strip. Small content has one place, which its pivot gives.</summary>
    private (Vector2 First, Vector2 Last) OffsetLimits
    {
        get
        {
            var (content, view) = (Content!, View.Size);
            var hidden = content.Size - view;
            var atLowEdge = content.Pivot * content.Size - (content.Anchors.Min + content.Anchors.Span * content.Pivot) * view;
            var first = atLowEdge - hidden;
            var resting = atLowEdge - hidden * content.Pivot;
            return (new(hidden.X > 0 ? first.X : resting.X, hidden.Y > 0 ? first.Y : resting.Y),
                new(hidden.X > 0 ? atLowEdge.X : resting.X, hidden.Y > 0 ? atLowEdge.Y : resting.Y));
        }
    }

    private void MoveToScrolled(Vector2 scrolled)
    {
        if (Content is null) return;
        var (first, last) = OffsetLimits;
        scrolled = Vector2.Clamp(scrolled, Vector2.Zero, last - first);
        MoveTo(new(Horizontal || first.X < last.X ? last.X - scrolled.X : Content.Offset.X, Vertical || first.Y < last.Y ? first.Y + scrolled.Y : Content.Offset.Y));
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
        if (!On || now == _reportedState) return;
        _reportedState = now;
        Changed?.Invoke();
    }

    private void WatchSizes()
    {
        if (!Created || Content is null) return;
        World.Layout.AddSizeHook(this, Content);
        if (View != Box) World.Layout.AddSizeHook(this, View);
    }
}
