using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// What the popups of an event have in common: a title, pages side by side, dots below them, and one button that leads on and, on the last
/// page, back to the event's screen. It has no other way out; the back key goes one page back.
/// </summary>
public abstract class LiveOpsPagesPopUpVc : AbstractWindowViewController
{
    [Authored] private LocalizedRichTextField _titleLocalized = null!;
    [Authored] private Label _titleText = null!;
    [Authored] private Button _button = null!;
    [Authored] private LiveOpsMultiTextButtonTwoStates _buttonText = null!;
    [Authored] private PageStrip _dragListener = null!;
    [Authored] private LiveOpsPaginator _paginator = null!;

    protected LiveOpsController Controller { get; private set; } = null!;

    private int LastPage => Math.Max(_dragListener.Count - 1, 0);

    /// <summary>The button of the last page.</summary>
    protected abstract void OnDone();

    /// <summary>The page that is in view now, or soon will be.</summary>
    protected virtual void OnPageShown(int page) { }

    /// <param name="page">Where to begin; below 0 at the first.</param>
    /// <returns>The height that the title needs.</returns>
    protected float ShowPages(int count, float width, int page)
    {
        _paginator.Configure(Math.Max(count, 1));
        _dragListener.PageWidth = width;
        _dragListener.Show(count, Math.Clamp(page, 0, Math.Max(count - 1, 0)));
        _titleLocalized.StartNow();
        ShowCurrentPage();
        return _titleText.PreferredHeight;
    }

    protected void SoundClick() => Controller.Sounds.PlaySound(SoundPlacement.ButtonClick);

    protected void OpenEventScreen(EventScreenSettings settings) => _manager.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings);

    /// <summary>Makes the pages and the popup as high as their texts.</summary>
    /// <param name="page">Where to begin.</param>
    protected abstract void LayOut(int page);

    /// <summary>Takes the pages away again.</summary>
    protected abstract void ClearPages();

    protected override void OnInit() =>
        Controller = LiveOpsContext.GetInstance<LiveOpsController>() ?? throw new LiveOpsException(LiveOpsException.NotInitialized);

    protected override void OnSubscribe()
    {
        _button.Clicked += OnActiveButtonPressed;
        _dragListener.PageTurned += OnPageTurned;
        _paginator.OnPaginatorClick += OnPaginatorClick;
        _manager.OnEscape = () => _dragListener.Turn(-1);
        LiveOpsLocalization.LanguageChanged += OnTextsChanged;
    }

    protected override void OnUnsubscribe()
    {
        _button.Clicked -= OnActiveButtonPressed;
        _dragListener.PageTurned -= OnPageTurned;
        _paginator.OnPaginatorClick -= OnPaginatorClick;
        _manager.OnEscape = null;
        LiveOpsLocalization.LanguageChanged -= OnTextsChanged;
    }

    protected override void AfterHide()
    {
        if (!IsShown) ClearPages();
        base.AfterHide();
    }

    private void ShowCurrentPage()
    {
        var page = _dragListener.Current;
        _paginator.Select(page);
        _buttonText.SetState(page >= LastPage ? LiveOpsMultiTextButtonTwoStates.States.Done : LiveOpsMultiTextButtonTwoStates.States.Next);
        OnPageShown(page);
    }

    private void OnActiveButtonPressed()
    {
        if (_dragListener.Current < LastPage) _dragListener.Turn(1);
        else OnDone();
    }

    private void OnPaginatorClick(bool isForward) => _dragListener.Turn(isForward ? 1 : -1);

    /// <summary>They have another length now. All of them are written one frame later.</summary>
    private void OnTextsChanged() => this.LiveOpsDelayFrames(() =>
    {
        if (IsSubscribed) LayOut(_dragListener.Current);
    }, 1);

    private void OnPageTurned(int page, int from)
    {
        SoundClick();
        ShowCurrentPage();
    }
}
