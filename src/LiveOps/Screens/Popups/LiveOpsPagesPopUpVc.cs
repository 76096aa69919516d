using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Base class of an event's popups, with a title, pages, dots and one button. The button shows the next page, and after
/// the last one opens the event's screen. The popup cannot be closed otherwise. The back key shows the previous page.
/// </summary>
public abstract class LiveOpsPagesPopUpVc : AbstractWindowViewController
{
    [Authored]
    private LocalizedRichTextField _titleLocalized = null!;

    [Authored]
    private Label _titleText = null!;

    [Authored]
    private Button _button = null!;

    [Authored]
    private LiveOpsMultiTextButtonTwoStates _buttonText = null!;

    [Authored]
    private PageStrip _dragListener = null!;

    [Authored]
    private LiveOpsPaginator _paginator = null!;

    protected LiveOpsController Controller { get; private set; } = null!;

    private int LastPage => Math.Max(_dragListener.Count - 1, 0);

    /// <summary>Called when the button of the last page is pressed.</summary>
    protected abstract void OnDone();

    /// <summary>Called when a page is shown or about to be shown.</summary>
    protected virtual void OnPageShown(int page) { }

    /// <param name="page">Index of the first page to show. Values below 0 count as 0.</param>
    /// <returns>Height of the title.</returns>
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

    protected void OpenEventScreen(EventScreenSettings settings) =>
        _manager.Open<LiveOpsEventScreenBase, EventScreenSettings>(settings);

    /// <summary>Creates the pages, and fits the height of the popup to their texts.</summary>
    /// <param name="page">Index of the first page to show.</param>
    protected abstract void LayOut(int page);

    /// <summary>Removes the pages.</summary>
    protected abstract void ClearPages();

    protected override void OnInit() =>
        Controller = LiveOpsContext.GetInstance<LiveOpsController>()
            ?? throw new LiveOpsException(LiveOpsException.NotInitialized);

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
        if (!IsShown)
            ClearPages();
        base.AfterHide();
    }

    private void ShowCurrentPage()
    {
        var page = _dragListener.Current;
        _paginator.Select(page);
        _buttonText.SetState(
            page >= LastPage ? LiveOpsMultiTextButtonTwoStates.States.Done : LiveOpsMultiTextButtonTwoStates.States.Next
        );
        OnPageShown(page);
    }

    private void OnActiveButtonPressed()
    {
        if (_dragListener.Current < LastPage)
            _dragListener.Turn(1);
        else
            OnDone();
    }

    private void OnPaginatorClick(bool isForward) => _dragListener.Turn(isForward ? 1 : -1);

    /// <summary>Fits the popup to texts in another language. They are all updated in the next frame.</summary>
    private void OnTextsChanged() =>
        this.LiveOpsDelayFrames(
            () =>
            {
                if (IsSubscribed)
                    LayOut(_dragListener.Current);
            },
            1
        );

    private void OnPageTurned(int page, int from)
    {
        SoundClick();
        ShowCurrentPage();
    }
}
