/*
 * Keeps the postcards, paginator, play button, timer and level preview in step with the event's
 * progress. Open stores the event, ShowLogic builds the content through OnShow, and OnSubscribe
 * attaches the handlers, which OnUnsubscribe removes. The visible card's index lives in the cards
 * viewer, and OnMove passes it on to the paginator, the button and the preview. Selection changes
 * go through SelectedLevelView, so that the square and the preview follow. PlaceParts must run
 * before the cards are created or resized, because it configures the object that supplies their
 * size.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// The screen of an event with postcards. The player selects a square and plays its level. After the last level of a
/// postcard, its animation is played, then the player gets the award, and then the next postcard is shown.
/// </summary>
[PackSafe]
public partial class PostcardScreenVc : LiveOpsEventScreenBase, IFrameHook
{
    private const float PreviewDelay = 0.2f;

    [Authored]
    private SafeAreaContent _safeAreaContent = null!;

    [Authored]
    private LiveOpsPostcardScreenDynamicConfigurator _dynamicConfigurator = null!;

    [Authored]
    private PostcardsViewer _cardsViewer = null!;

    [Authored]
    private LiveOpsPaginator _paginator = null!;

    [Authored]
    private PostcardPlayButton _playButton = null!;

    [Authored]
    private Particles? _particles;

    private LiveOpsEvent? _gameEvent;
    /// <summary>
    /// False from ShowLogic until the first OnUnsubscribe. It lets OnSubscribe bring the preview
    /// back after an interruption, but not on the first subscription, where OnShow has already
    /// decided about it.
    /// </summary>
    private bool _wasVisible;
    private PlayRequestData? _playRequestData;
    private PostcardLevelView? _selectedLevelView;

    public override LiveOpsLevel? CurrentLevel => _selectedLevelView?.Level;

    public PostcardLevelView? SelectedLevelView
    {
        get => _selectedLevelView;
        set
        {
            // Selecting the same view again does nothing: the square's pulse isn't restarted and
            // the preview gets no new data.
            if (value == _selectedLevelView)
                return;
            if (_selectedLevelView is not null)
                OnDeselectCurrent();
            _selectedLevelView = value;
            if (value is not null)
                OnSelectCurrent();
            else
                OnSelectNothing();
        }
    }

    private bool IsWon => _gameEvent?.State == LiveOpsEventState.Won;
    private int CardsCount => _cardsViewer.StageViews.Count;

    public override void Open(EventScreenSettings value)
    {
        _gameEvent = EventsController.CurrentEvent;
        _cardsViewer.Open(SoundClick);
        base.Open(value);
    }

    protected override void ShowLogic(Action? onComplete)
    {
        _wasVisible = false;
        Node.Active = true;
        Node.Index = int.MaxValue;
        CheckEventLost(showMethod: true);
        if (!IsLost)
        {
            LiveOpsUiAdapter.AppPopupStateChanged += OnAppPopupStateChanged;
            PreviewController?.Initialize();
            PreviewController?.OnScreenShow(Node);
            // Without a placement, the player has only returned from a popup, and the postcards stay as they were.
            if (ScreenSettings!.Placement != LiveOpsAnalytics.OpenPlacement.none || CardsCount == 0)
            {
                // Clears the old selection while its view can still be deselected. The view that
                // OnShow assigns then counts as a change.
                SelectedLevelView = null;
                OnShow();
            }
        }
        // Also runs for a lost event, so that the caller can go on although nothing was built.
        onComplete?.Invoke();
    }

    protected override void HideLogic(Action? onComplete)
    {
        _safeAreaContent.Applied -= OnSafeAreaApplied;
        _cardsViewer.Hide();
        // The flag is set where the closing is reported elsewhere, as in OnBackButton. Any other
        // hiding is reported as the start of play.
        if (!IsAwaitHide)
            AnalyticsClosePopup(LiveOpsAnalytics.CloseAction.play);
        base.HideLogic(onComplete);
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        foreach (var button in _hidePreviewButtons)
            button.Clicked += OnHidePreviewButtonClick;
        _playButton.OnClick += OnPlayButtonClick;
        _playButton.Subscribe();
        _cardsViewer.OnMove += OnMove;
        _cardsViewer.Subscribe();
        _paginator.OnPaginatorClick += OnPaginatorClick;
        // The preview is optional. Anything added below this return is skipped on a screen without
        // one.
        if (PreviewController is not { } preview)
            return;
        preview.OnClick += OnPreviewClick;
        // The preview returns only if its level is on the visible card and no reward is waiting.
        if (
            _wasVisible
            && SelectedLevelView is not null
            && preview.Stage == _cardsViewer.SelectedSlideIndex
            && _gameEvent?.Progress.NotVisitedRewards is not { Count: > 0 }
        )
            preview.ShowAnimation(animated: true);
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        foreach (var button in _hidePreviewButtons)
            button.Clicked -= OnHidePreviewButtonClick;
        _playButton.OnClick -= OnPlayButtonClick;
        _playButton.Unsubscribe();
        _cardsViewer.OnMove -= OnMove;
        _cardsViewer.Unsubscribe();
        _paginator.OnPaginatorClick -= OnPaginatorClick;
        _wasVisible = true;
        if (PreviewController is not { } preview)
            return;
        preview.OnClick -= OnPreviewClick;
        preview.HideAnimation(animated: true);
    }

    /// <summary>
    /// Updates the buttons that hide the preview. The pointer is a hand over them only while there is a preview to hide.
    /// </summary>
    void IFrameHook.OnFrame()
    {
        // True if there is no preview, if it is hidden, or if it uses the large card.
        var hasNoEffect = PreviewController is not { IsShown: true, IsLargeCardUsed: false };
        foreach (var button in _hidePreviewButtons)
            button.IgnoresClicks = hasNoEffect;
        foreach (var card in _cardsViewer.StageViews)
            card.MissClickButton?.IgnoresClicks = hasNoEffect;
    }

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        _safeAreaContent.Apply();
        LayOut();
    }

    protected override void OnBackButton()
    {
        if (IsSubscribed)
            // The base method reports why the screen closes. This keeps HideLogic from reporting a second reason.
            IsAwaitHide = true;
        base.OnBackButton();
    }

    protected override void OnInfoButtonPressed()
    {
        SoundClick();
        _manager.Open<LiveOpsEventTutorialPopUpVc, EventScreenSettings>(
            new() { CurrentPage = _cardsViewer.SelectedSlideIndex },
            isPopup: true
        );
    }

    private void OnShow()
    {
        var progress = _gameEvent!.Implementation;
        // The order matters: the safe area and the layout settle the space, PlaceParts configures
        // the card size from it, and Show creates the cards with that size.
        _safeAreaContent.Apply();
        World.LayOutNow();
        PlaceParts();
        SelectedLevelView = _cardsViewer.Show(
            progress.StagesCount,
            EventsController,
            progress,
            _gameEvent,
            OnLevelClick,
            OnStageMissClick,
            _dynamicConfigurator.CardSize
        );
        var isTutorialCompleted = EventsController.CommonProgress.IsTutorialCompleted(_gameEvent.EventType);
        if (!isTutorialCompleted)
            this.DelayFrames(
                () =>
                    _manager.Open<LiveOpsEventTutorialPopUpVc, EventScreenSettings>(
                        new() { IsOnBoarding = true },
                        isPopup: true
                    ),
                1
            );

        // The upper limit is the count, not the last index. With 5 cards and stage 5, the playable
        // index is 5, so card 4 is the finished one and no visible card is playable.
        var stage = Math.Clamp(_gameEvent.Progress.EventStage, 0, CardsCount);
        _paginator.Configure(CardsCount);
        _cardsViewer.SetPlayableCardIndex(stage);
        _playButton.SetPlayIndex(stage);
        var isRewarded = TryShowRewardPopup(out var moveByReward);
        // Only a shown reward with a card animation has already moved to its postcard. In the
        // other cases the requested page is shown, or the current one if the page is negative.
        if (!moveByReward || !isRewarded)
        {
            if (ScreenSettings!.CurrentPage >= 0)
                MoveToCard(ScreenSettings.CurrentPage, clamped: false);
            else
                MoveToCard(stage);
        }
        if (IsWon)
            _timer.Hide();
        else
            _timer.StartTimer(_gameEvent.FinishDate, OnFinishTimer);
        if (PreviewController is { } preview)
        {
            preview.ChangeView(animated: false);
            preview.HideAnimation(animated: false);
            // The preview stays hidden while the tutorial or a reward popup is about to open.
            if (isTutorialCompleted && !isRewarded)
                preview.ShowAnimation(animated: true, delay: PreviewDelay);
        }
        // Removing the handler first keeps it attached just once when OnShow runs again without a
        // HideLogic in between. Removing an absent handler does nothing.
        _safeAreaContent.Applied -= OnSafeAreaApplied;
        _safeAreaContent.Applied += OnSafeAreaApplied;
    }

    /// <summary>
    /// Shows a postcard without an animation. Calls <see cref="OnMove"/> itself, because the screen may not be
    /// subscribed to the event yet.
    /// </summary>
    private void MoveToCard(int card, bool clamped = true)
    {
        _cardsViewer.MoveContentToSlideIndex(card, withAnimation: false, withNotify: false, clamped: clamped);
        // Reads the index back from the viewer, because a clamped move can end on another card
        // than the one asked for.
        OnMove(_cardsViewer.SelectedSlideIndex, isAnimated: false);
    }

    private void OnSafeAreaApplied() => LayOut();

    /// <summary>Fits the postcards to the new size of the screen. Their animations continue.</summary>
    private void LayOut()
    {
        // A change of orientation can come before the cards exist, for example when the event was
        // lost.
        if (CardsCount == 0)
            return;
        World.LayOutNow();
        PlaceParts();
        _cardsViewer.OnOrientationChanged(_dynamicConfigurator.CardSize);
        _cardsViewer.ConfigureLayout();
        // The same card needs a new position after the resize. Without the notification, OnMove
        // doesn't run, so the preview is neither shown nor hidden by it.
        _cardsViewer.MoveContentToSlideIndex(_cardsViewer.SelectedSlideIndex, withAnimation: false, withNotify: false);
        PreviewController?.UpdatePosition();
        // The last play request holds the play button's box, which may have moved. It is null
        // until a level has been requested.
        _playRequestData?.InvokeTransformUpdated();
    }

    private void PlaceParts()
    {
        _dynamicConfigurator.Configure(hasPreview: PreviewController is not null && !IsWon, _cardsViewer.CardSpace);
        PreviewController?.LargeCardPlace = _dynamicConfigurator.Preview;
    }

    private void OnMove(int index, bool isAnimated)
    {
        _paginator.Select(index);
        if (IsWon)
            _playButton.SetWon(isLast: index == CardsCount - 1);
        else
            _playButton.SetCurrentIndex(index);
        // Before the subscription, only the paginator and the button are updated. OnShow handles
        // the preview itself.
        if (!IsSubscribed || PreviewController is not { Level: not null } preview)
            return;
        // With a level selected on card 2, sliding to card 1 hides the preview, and sliding back
        // shows it again.
        if (preview.Stage == index)
            preview.ShowAnimation(animated: true);
        else
            preview.HideAnimation(animated: true);
    }

    /// <summary>
    /// Hides the timer. The screen stays open, because the player may finish a level that he has started.
    /// </summary>
    private void OnFinishTimer()
    {
        if (!IsSubscribed)
            return;
        _timer.Hide();
        // Clears the stored last level one frame later, when the timer's callback has returned.
        this.DelayFrames(() => _gameEvent!.SetCustomValue(LiveOpsEventProgress.LastLevel, null), 1);
    }
}
