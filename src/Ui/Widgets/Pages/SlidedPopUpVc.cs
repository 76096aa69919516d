using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A popup with pages side by side, dots below them, and one button that leads on and, on the last page, closes it.
/// The player can also drag the row; the back key goes one page back.
/// </summary>
public abstract class SlidedPopUpVc<T> : AbstractWindowViewController, IOpen<T> where T : PagesSettings
{
    private const float SlideSeconds = 0.33f;

    [Authored] private Button _activeButton = null!;
    [Authored] private Node _activeButtonNextText = null!, _activeButtonOkText = null!;

    /// <summary>The row of pages.</summary>
    [Authored] private Box _slidesContentLayoutRectTransform = null!;
    [Authored] private DragListener _dragListener = null!;
    [Authored] private Node _pageActiveDot = null!;
    [Authored] private List<Node> _notActiveDots = [];

    private readonly Dictionary<int, Node> _activePages = [];
    private Box[] _slides = [];
    private int _currentSlideIndex;
    private bool _isAborted;        // the last drag began while the row was sliding
    private Tween? _scrollAnimation;
    private float _slideContentStartPosition;
    private T? _uiScreenSettings;

    protected T? Settings => _uiScreenSettings;
    protected virtual bool IsSettingsValid => _uiScreenSettings is not null;

    /// <summary>Plays the click of the popup's buttons.</summary>
    protected abstract void RequestButtonSound();

    /// <summary>Reports that the player went from one page to another. Pages count from 1.</summary>
    protected abstract void SendOnBoardingStep(int step, int fromStep);

    protected virtual void OnOpen() { }

    public virtual void Open(T settings)
    {
        _uiScreenSettings = settings;
        OnOpen();
    }

    protected override void OnSubscribe()
    {
        _activeButton.Clicked += OnActiveButtonPressed;
        _dragListener.DragStarted += OnDragStarted;
        _dragListener.DragEnded += OnDragEnded;
        _manager.OnEscape = () => MoveBy(-1);
    }

    protected override void OnUnsubscribe()
    {
        _activeButton.Clicked -= OnActiveButtonPressed;
        _dragListener.DragStarted -= OnDragStarted;
        _dragListener.DragEnded -= OnDragEnded;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        if (_uiScreenSettings is { } settings) Build(settings.Pages.Pages);
        base.ShowLogic(onComplete);
    }

    protected override void AfterHide()
    {
        base.AfterHide();
        _uiScreenSettings = null;
    }

    protected override void OnDestroyed()
    {
        _scrollAnimation.SafeKill(complete: true);
        base.OnDestroyed();
    }

    protected virtual void ClosePopUp() => _manager.Back(null);

    private bool IsOnLastPage => _currentSlideIndex >= _slides.Length - 1;

    /// <summary>Pages that were there the last time are used again, in the order of this time.</summary>
    private void Build(List<SlidedPages.TutorialPage> pages)
    {
        foreach (var id in _activePages.Keys.Except(pages.Select(page => page.Id)).ToArray())
        {
            _activePages.Remove(id, out var gone);
            gone!.Destroy();
        }
        foreach (var page in pages)
        {
            if (!_activePages.TryGetValue(page.Id, out var slide)) _activePages[page.Id] = slide = page.Page.Value.Copy(_slidesContentLayoutRectTransform);
            slide.Active = true;
            slide.Index = int.MaxValue;
        }
        _slides = [.. pages.Select(page => (Box)_activePages[page.Id])];
        ProvideDots(_slides.Length - 1);
        _currentSlideIndex = 0;
        ShowPlace();
        _slidesContentLayoutRectTransform.Offset = Vector2.Zero;
    }

    /// <summary>One page needs no dots; of several, one is the highlighted dot.</summary>
    private void ProvideDots(int count)
    {
        _pageActiveDot.Parent!.Active = count > 0;
        while (_notActiveDots.Count < count) _notActiveDots.Add(_notActiveDots[0].Copy(_pageActiveDot.Parent));
        for (var i = 0; i < _notActiveDots.Count; i++) _notActiveDots[i].Active = i < count;
    }

    private void ShowPlace()
    {
        _pageActiveDot.Index = _currentSlideIndex;
        _activeButtonNextText.Active = !IsOnLastPage;
        _activeButtonOkText.Active = IsOnLastPage;
    }

    private void OnActiveButtonPressed()
    {
        if (!IsOnLastPage)
        {
            MoveBy(1);
            return;
        }
        RequestButtonSound();
        ClosePopUp();
    }

    /// <summary>Where there is no page to go to, the row still has to come to rest on the present one.</summary>
    private void MoveBy(int pages)
    {
        var (from, target) = (_currentSlideIndex, _currentSlideIndex + pages);
        if (pages != 0 && target >= 0 && target < _slides.Length)
        {
            _currentSlideIndex = target;
            RequestButtonSound();
            SlideTo(target, from);
        }
        else if (_isAborted) SlideTo(from, from);
        else Slide();
    }

    private void SlideTo(int target, int from)
    {
        ShowPlace();
        SendOnBoardingStep(target + 1, from + 1);
        Slide();
    }

    private void Slide()
    {
        _isAborted = false;
        _scrollAnimation?.Stop();
        var place = -_slides.Take(_currentSlideIndex).Sum(slide => slide.Size.X);
        _scrollAnimation = _slidesContentLayoutRectTransform.OffsetTo(new(place, 0), SlideSeconds).RealTime();
    }

    private void OnDragStarted()
    {
        _isAborted = _scrollAnimation is { Playing: true };
        _scrollAnimation?.Stop();
        _slideContentStartPosition = _slidesContentLayoutRectTransform.Offset.X;
    }

    private void OnDragEnded() => MoveBy(-Math.Sign(_slidesContentLayoutRectTransform.Offset.X - _slideContentStartPosition));
}
