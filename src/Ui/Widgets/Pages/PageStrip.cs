using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Pages side by side, with one of them visible. The player or code can turn them, and the strip always stops at a
/// whole page. In a mirrored window the direction is reversed automatically. The content has to be anchored at the left
/// edge of its view.
/// </summary>
[PackSafe]
public class PageStrip : DragListener
{
    private IReadOnlyList<Box> _pages = [];
    private float _dragStartOffset;
    private float _slideWidth;
    private Tween? _slide;
    private bool _wasInterrupted;

    public PageStrip() => Horizontal = true;

    /// <summary>Width of a page. 0 means the width of the view.</summary>
    [Authored]
    public float PageWidth { get; set; }

    /// <summary>Minimum distance of a drag that turns the page. With 0, any drag does.</summary>
    [Authored]
    public float Threshold { get; set; }

    [Authored]
    public float Seconds { get; set; } = 0.33f;

    [Authored]
    public Ease Ease { get; set; } = Eases.OutQuad;

    public int Count { get; private set; }
    public int Current { get; private set; }

    /// <summary>Whether the strip is moving to the current page.</summary>
    public bool IsSliding => _slide is { Playing: true };

    /// <summary>
    /// Raised with the new and the old page when the player has turned the page. The animation starts at the same time.
    /// </summary>
    public event Action<int, int>? PageTurned;

    /// <summary>Raised when the strip continues to the same page after a finger has interrupted it.</summary>
    public event Action? SlideResumed;

    /// <summary>Raised when the strip has stopped at the current page.</summary>
    public event Action? SlideFinished;

    /// <summary>Places the pages side by side and shows one of them. Each page is as wide as the view.</summary>
    public void Show(IReadOnlyList<Box> pages, int current = 0)
    {
        _pages = pages;
        Show(pages.Count, current);
    }

    /// <summary>
    /// Shows this number of pages. Other code creates them in the content, for example a <see cref="RowList"/>.
    /// </summary>
    public void Show(int count, int current = 0)
    {
        Count = count;
        LayOutPages();
        GoTo(current, animated: false);
    }

    /// <summary>
    /// Turns to another page like a drag does. Returns false if there is no such page; the strip then moves back to the
    /// current one.
    /// </summary>
    public bool Turn(int by)
    {
        var (from, page) = (Current, Current + by);
        var exists = page != from && page >= 0 && page < Count;
        GoTo(exists ? page : from);
        if (exists)
            PageTurned?.Invoke(page, from);
        else if (_wasInterrupted)
            SlideResumed?.Invoke();
        _wasInterrupted = false;
        return exists;
    }

    /// <summary>Goes to a page without raising <see cref="PageTurned"/>.</summary>
    public void GoTo(int page, bool animated = true)
    {
        _slide?.Stop();
        Current = Math.Clamp(page, 0, Math.Max(Count - 1, 0));
        _slideWidth = Width;
        var place = -Current * Width;
        if (animated && Content!.Offset.X != place)
            _slide = Content.OffsetXTo(place, Seconds).Ease(Ease).RealTime().OnDone(() => SlideFinished?.Invoke());
        else
        {
            Content!.Offset = Content.Offset with { X = place };
            SlideFinished?.Invoke();
        }
    }

    public override void OnDragBegin(Pointer pointer)
    {
        base.OnDragBegin(pointer);
        if (pointer.IsPassedOn || Content is null)
            return;
        _wasInterrupted = IsSliding;
        _slide?.Stop();
        _dragStartOffset = Content.Offset.X;
    }

    public override void OnDragEnd(Pointer pointer)
    {
        base.OnDragEnd(pointer);
        if (Content is not null)
            Turn(PagesToTurn(Content.Offset.X - _dragStartOffset));
    }

    /// <summary>Returns false, so that a tap does not stop the sliding strip between two pages.</summary>
    public override bool TryInterceptPress(Pointer pointer) => false;

    public override void OnSizeChanged()
    {
        base.OnSizeChanged();
        if (Count == 0)
            return;
        LayOutPages();
        if (!IsSliding)
            Content!.Offset = Content.Offset with { X = -Current * Width };
        else if (_slideWidth != Width)
            GoTo(Current, animated: false); // the position of the page has changed during the animation
    }

    protected override void OnDestroyed()
    {
        _slide?.Stop();
        base.OnDestroyed();
    }

    protected override bool RequestPage(int by)
    {
        if (!Horizontal || Current + by < 0 || Current + by >= Count)
            return false;
        base.RequestPage(by);
        Turn(by);
        return true;
    }

    /// <summary>Returns by how many pages to turn after a drag. Positive distances are to the right.</summary>
    protected virtual int PagesToTurn(float moved) =>
        moved == 0 || MathF.Abs(moved) < Threshold ? 0 : -Math.Sign(moved);

    private float Width => PageWidth > 0 ? PageWidth : ((Content!.Parent as Box) ?? Box).Size.X;

    private void LayOutPages()
    {
        if (_pages.Count != Count || Count == 0)
            return;
        for (var i = 0; i < _pages.Count; i++)
            _pages[i].Place(Edge.Left, i * Width, Width);
        Content!.SetSize(Axis.Horizontal, Count * Width);
    }
}
