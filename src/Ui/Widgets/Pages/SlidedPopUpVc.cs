using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A popup with pages side by side, dots below them, and a button that shows the next page or closes the popup on the
/// last one. The player can also drag the pages, or go back one page with the back key.
/// </summary>
public abstract class SlidedPopUpVc<T> : AbstractWindowViewController, IOpen<T>
    where T : PagesSettings
{
    /// <summary>Limit for downloaded pages, which could be thousands.</summary>
    private const int MaxPages = 32;

    [Authored]
    private Button _activeButton = null!;

    [Authored]
    private Node _activeButtonNextText = null!;

    [Authored]
    private Node _activeButtonOkText = null!;

    /// <summary>Row of pages.</summary>
    [Authored]
    private Box _slidesContentLayoutRectTransform = null!;

    [Authored]
    private PageStrip _dragListener = null!;

    [Authored]
    private Node _pageActiveDot = null!;

    [Authored]
    private List<Node> _notActiveDots = [];

    private readonly Dictionary<int, Node> _activePages = [];
    private Box[] _slides = [];
    private T? _uiScreenSettings;

    protected T? Settings => _uiScreenSettings;
    protected virtual bool IsSettingsValid => _uiScreenSettings is not null;

    /// <summary>Plays the click sound of the popup's buttons.</summary>
    protected abstract void RequestButtonSound();

    /// <summary>Reports that the player has turned to another page. Pages count from 1.</summary>
    protected abstract void SendOnBoardingStep(int step, int fromStep);

    /// <summary>Whether the back key closes the popup from its first page.</summary>
    protected virtual bool DoesBackKeyClose => false;

    protected virtual void OnOpen() { }

    public virtual void Open(T settings)
    {
        _uiScreenSettings = settings;
        OnOpen();
    }

    protected override void OnSubscribe()
    {
        _activeButton.Clicked += OnActiveButtonPressed;
        _dragListener.PageTurned += OnTurned;
        _dragListener.SlideResumed += OnSlideResumed;
        _manager.OnEscape = () =>
        {
            if (!_dragListener.Turn(-1) && DoesBackKeyClose)
                ClosePopUp();
        };
    }

    protected override void OnUnsubscribe()
    {
        _activeButton.Clicked -= OnActiveButtonPressed;
        _dragListener.PageTurned -= OnTurned;
        _dragListener.SlideResumed -= OnSlideResumed;
    }

    protected override void ShowLogic(Action? onComplete)
    {
        if (_uiScreenSettings is { } settings)
            Build([.. settings.Pages.Pages.Take(MaxPages)]);
        base.ShowLogic(onComplete);
    }

    protected override void AfterHide()
    {
        base.AfterHide();
        _uiScreenSettings = null;
    }

    protected virtual void ClosePopUp() => _manager.Back(null);

    private bool IsOnLastPage => _dragListener.Current >= _slides.Length - 1;

    /// <summary>Creates the pages and sorts them. Pages that already exist are reused.</summary>
    private void Build(List<SlidedPages.TutorialPage> pages)
    {
        foreach (var id in _activePages.Keys.Except(pages.Select(page => page.Id)).ToArray())
        {
            _activePages.Remove(id, out var gone);
            gone!.Destroy();
        }
        foreach (var page in pages)
        {
            if (!_activePages.TryGetValue(page.Id, out var slide))
                _activePages[page.Id] = slide = page.Page.Value.Copy(_slidesContentLayoutRectTransform);
            ((Box)slide).FillParent();
            slide.Active = true;
            slide.Index = int.MaxValue;
        }
        _slides = [.. pages.Select(page => (Box)_activePages[page.Id])];
        ShowDots(_slides.Length - 1);
        _dragListener.Show(_slides);
        ShowCurrentPage();
    }

    /// <summary>Shows one dot for each page, in addition to the highlighted dot. A single page has no dots.</summary>
    private void ShowDots(int count)
    {
        _pageActiveDot.Parent!.Active = count > 0;
        while (_notActiveDots.Count < count)
            _notActiveDots.Add(_notActiveDots[0].Copy(_pageActiveDot.Parent));
        for (var i = 0; i < _notActiveDots.Count; i++)
            _notActiveDots[i].Active = i < count;
    }

    private void ShowCurrentPage()
    {
        _pageActiveDot.Index = _dragListener.Current;
        _activeButtonNextText.Active = !IsOnLastPage;
        _activeButtonOkText.Active = IsOnLastPage;
    }

    private void OnActiveButtonPressed()
    {
        if (_dragListener.Turn(1))
            return;
        RequestButtonSound();
        ClosePopUp();
    }

    private void OnTurned(int page, int from)
    {
        RequestButtonSound();
        ShowCurrentPage();
        SendOnBoardingStep(page + 1, from + 1);
    }

    private void OnSlideResumed() => SendOnBoardingStep(_dragListener.Current + 1, _dragListener.Current + 1);
}
