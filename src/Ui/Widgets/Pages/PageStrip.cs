using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Pages side by side, one in view. A finger, an arrow or code turns them; where the strip comes to rest is always a whole page.
/// In a mirrored window everything goes the other way by itself. The content hangs on the left edge of its view.
/// </summary>
[PackSafe]
public class PageStrip : DragListener
{
    private IReadOnlyList<Box> _pages = [];
    private float _dragStartOffset, _slideWidth;
    private Tween? _slide;
    private bool _wasInterrupted;

    public PageStrip() => Horizontal = true;

    /// <summary>0: as wide as the view.</summary>
    [Authored] public float PageWidth { get; set; }

    /// <summary>A finger that moves the strip less than this far turns no page; with 0 any movement does.</summary>
    [Authored] public float Threshold { get; set; }

    [Authored] public float Seconds { get; set; } = 0.33f;
    [Authored] public Ease Ease { get; set; } = Eases.OutQuad;

    public int Count { get; private set; }
    public int Current { get; private set; }

    /// <summary>It is on its way to the current page.</summary>
    public bool IsSliding => _slide is { Playing: true };

    /// <summary>Finger or arrow chose another page: that one, and the one before it. Comes as the strip sets off.</summary>
    public event Action<int, int>? PageTurned;

    /// <summary>A finger held the strip up on its way, and it goes on to the same page.</summary>
    public event Action? SlideResumed;

    /// <summary>The strip has arrived at the current page.</summary>
    public event Action? SlideFinished;

    /// <summary>Lays the pages side by side, each as wide as the view, and stands on one of them.</summary>
    public void Show(IReadOnlyList<Box> pages, int current = 0)
    {
        _pages = pages;
        Show(pages.Count, current);
    }

    /// <summary>The same for pages that somebody else puts into the content, such as a <see cref="RowList"/>.</summary>
    public void Show(int count, int current = 0)
    {
        Count = count;
        LayOutPages();
        GoTo(current, animated: false);
    }

    /// <summary>One page on or back, as an arrow does. False if there is none; the strip then comes to rest where it belongs.</summary>
    public bool Turn(int by)
    {
        var (from, page) = (Current, Current + by);
        var exists = page != from && page >= 0 && page < Count;
        GoTo(exists ? page : from);
        if (exists) PageTurned?.Invoke(page, from);
        else if (_wasInterrupted) SlideResumed?.Invoke();
        _wasInterrupted = false;
        return exists;
    }

    /// <summary>Goes to a page because the owner says so, who therefore is not told.</summary>
    public void GoTo(int page, bool animated = true)
    {
        _slide?.Stop();
        Current = Math.Clamp(page, 0, Math.Max(Count - 1, 0));
        _slideWidth = Width;
        var place = -Current * Width;
        if (animated && Content!.Offset.X != place) _slide = Content.OffsetXTo(place, Seconds).Ease(Ease).RealTime().OnDone(() => SlideFinished?.Invoke());
        else
        {
            Content!.Offset = Content.Offset with { X = place };
            SlideFinished?.Invoke();
        }
    }

    public override void OnDragBegin(Pointer pointer)
    {
        base.OnDragBegin(pointer);
        if (pointer.HandsOn || Content is null) return;
        _wasInterrupted = IsSliding;
        _slide?.Stop();
        _dragStartOffset = Content.Offset.X;
    }

    public override void OnDragEnd(Pointer pointer)
    {
        base.OnDragEnd(pointer);
        if (Content is not null) Turn(PagesToTurn(Content.Offset.X - _dragStartOffset));
    }

    /// <summary>A finger on a strip that slides does not hold it up: it would stay between two pages.</summary>
    public override bool OnCatch(Pointer pointer) => false;

    public override void OnSizeChanged()
    {
        base.OnSizeChanged();
        if (Count == 0) return;
        LayOutPages();
        if (!IsSliding) Content!.Offset = Content.Offset with { X = -Current * Width };
        else if (_slideWidth != Width) GoTo(Current, animated: false);     // where it was going to is no longer a page's place
    }

    protected override void OnDestroyed()
    {
        _slide?.Stop();
        base.OnDestroyed();
    }

    protected override bool RequestPage(int by)
    {
        if (!Horizontal || Current + by < 0 || Current + by >= Count) return false;
        base.RequestPage(by);
        Turn(by);
        return true;
    }

    /// <summary>How many pages on a finger wants to go that has moved the strip this far to the right.</summary>
    protected virtual int PagesToTurn(float moved) => moved == 0 || MathF.Abs(moved) < Threshold ? 0 : -Math.Sign(moved);

    private float Width => PageWidth > 0 ? PageWidth : ((Content!.Parent as Box) ?? Box).Size.X;

    private void LayOutPages()
    {
        if (_pages.Count != Count || Count == 0) return;
        for (var i = 0; i < _pages.Count; i++) _pages[i].Place(Edge.Left, i * Width, Width);
        Content!.SetSize(Axis.Horizontal, Count * Width);
    }
}
