/*
 * Leads from a click on a square to the start of its level, and from a waiting reward to its
 * popup. A click sets SelectedLevelView, whose setter calls the select and deselect methods here,
 * and these update the square and the preview. The play button and the preview both end in TryRun,
 * which sends the request. TryShowRewardPopup needs the playable card to be set first, because the
 * card before it counts as the finished one. For a medal, the order is card animation, delay,
 * popup, next card.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>This part handles the selection and start of a level, and the award for a finished picture.</summary>
public partial class PostcardScreenVc
{
    /// <summary>Time between the animation of a finished picture and the award.</summary>
    private const float AwardDelaySeconds = 2;

    /// <summary>
    /// Called by the setter of SelectedLevelView when the field already holds the new view, so it
    /// is not null here.
    /// </summary>
    protected virtual void OnSelectCurrent()
    {
        var view = _selectedLevelView!;
        view.Select(true);
        // For a level in progress, the preview gets the progress bar's box instead of the icon's.
        // If the square has no bar, the icon is used again.
        PreviewController?.SetData(
            view.Level,
            view.Parent.Box,
            view.Box,
            view.IsNewLevel ? view.LockerRt : view.ProgressBarTransform ?? view.LockerRt,
            view.CellScale,
            view.IsNewLevel
        );
    }

    /// <summary>
    /// Called while the field still holds the old view. That view may have been destroyed since,
    /// and is then left alone.
    /// </summary>
    protected virtual void OnDeselectCurrent()
    {
        if (_selectedLevelView.IsAlive())
            _selectedLevelView.Select(false);
    }

    protected virtual void OnSelectNothing() => PreviewController?.HideAnimation(animated: false);

    protected virtual void OnLevelClick(PostcardLevelView view)
    {
        // This handler is given to the cards in OnShow and not attached in OnSubscribe, so it has
        // to check the subscription itself.
        if (!IsSubscribed)
            return;
        SoundClick();
        if (view.Level.Stage != _cardsViewer.SelectedSlideIndex)
            _cardsViewer.MoveContentToSlideIndex(view.Level.Stage, withAnimation: true);
        // Must be compared before the assignment, which would make both sides equal. A second
        // click on the same square then toggles the preview.
        var isSame = view == SelectedLevelView;
        SelectedLevelView = view;
        if (PreviewController is not { } preview)
            return;
        if (!isSame)
            preview.ChangeView(animated: true);
        else if (preview.IsShown)
            OnHidePreviewButtonClick();
        else
            preview.ShowAnimation(animated: true);
    }

    protected override void OnPreviewClick()
    {
        SoundClick();
        TryRun();
    }

    private void OnStageMissClick()
    {
        if (IsSubscribed)
            OnHidePreviewButtonClick();
    }

    private void OnPlayButtonClick()
    {
        SoundClick();
        var (shown, playable) = (_cardsViewer.SelectedSlideIndex, _cardsViewer.PlayableCardIndex);
        // Moves one card at a time towards a later playable card, but straight back to an earlier
        // one. With playable card 3, card 0 leads to 1, and card 5 leads to 3.
        if (shown == playable)
            TryRun();
        else
            _cardsViewer.MoveContentToSlideIndex(shown < playable ? shown + 1 : playable, withAnimation: true);
    }

    private void OnPaginatorClick(bool isForwardMove)
    {
        SoundClick();
        _cardsViewer.MoveContentToSlideIndex(
            _cardsViewer.SelectedSlideIndex + (isForwardMove ? 1 : -1),
            withAnimation: true
        );
    }

    private void TryRun()
    {
        if (
            SelectedLevelView is not { Level: var level }
            || _gameEvent is not { State: LiveOpsEventState.Started } current
        )
            return;
        // Kept in a field, because LayOut reports through it that the button's box has moved.
        _playRequestData = new(
            current.Config.LevelPack!.Id,
            level.LevelId,
            level.LevelNum,
            level.Difficulty,
            level.Progress,
            _playButton.ButtonBox
        );
        EventsController.AppStateSender.RequestLevelStart(_playRequestData);
    }

    /// <param name="moveByReward">Whether a picture was finished. The screen then starts with that postcard.</param>
    /// <returns>Whether there is a reward to show.</returns>
    private bool TryShowRewardPopup(out bool moveByReward)
    {
        moveByReward = false;
        if (_gameEvent!.Progress.NotVisitedRewards is not { Count: > 0 } waiting)
            return false;
        moveByReward = waiting.Exists(reward => reward.Type == LiveOpsRewardType.Medal);
        var rewards = EventsController.GetRewardsToShow(waiting);
        if (rewards.Count == 0)
        {
            // Rewards are waiting, but none of them is to be shown, so they are marked as visited
            // at once. The out value may still be true here, so callers must check the returned
            // value too.
            _gameEvent.VisitReward();
            return false;
        }
        // A medal can also be won in the middle of the first postcard. Then there is no finished postcard to animate.
        var finished = _cardsViewer.PlayableCardIndex - 1;
        if (!moveByReward || finished < 0)
        {
            // Makes OnShow choose the postcard, since no animation will do it.
            moveByReward = false;
            this.DelayFrames(() => OpenRewardPopup(rewards, () => CheckEventLost(showMethod: true)), 1);
            return true;
        }
        MoveToCard(finished);
        // With playable card 2, card 1 is animated and card 2 follows when the popup closes. A won
        // event has no next card, so nothing runs then.
        ShowRewardAnimation(finished, () => OpenRewardPopup(rewards, IsWon ? null : () => ShowNextCard(finished + 1)));
        return true;
    }

    /// <summary>Plays the animation of a finished postcard. The input is disabled until it has ended.</summary>
    private void ShowRewardAnimation(int cardIndex, Action callback) =>
        this.DelayFrames(
            () =>
                RunWhenSubscribed(() =>
                {
                    Unsubscribe();
                    _particles?.Play();
                    EventsController.Sounds.PlaySound(SoundPlacement.TrophySound);
                    var card = _cardsViewer.StageViews[cardIndex];
                    card.StartWinAnimation(() =>
                        this.LiveOpsInvokeDelay(
                            () =>
                            {
                                // If the screen was hidden during the delay, it must not be
                                // subscribed again, and the award is not opened.
                                if (!IsShown)
                                    return;
                                Subscribe();
                                callback();
                            },
                            AwardDelaySeconds
                        )
                    );
                    card.StartAnimation();
                }),
            1
        );

    /// <summary>
    /// The callback waits for the subscription, because a move of the postcards reaches OnMove only
    /// through the event attached in OnSubscribe.
    /// </summary>
    private void OpenRewardPopup(List<LiveOpsRewardItem_v3> rewards, Action? onClose) =>
        _manager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(
            new()
            {
                EventId = EventId,
                EventName = EventAnalyticsId,
                SegmentId = _gameEvent!.SegmentId,
                Rewards = rewards,
                Placement = LiveOpsAnalytics.OpenPlacement.ge_screen,
                OnCloseCallback = onClose is null ? null : () => RunWhenSubscribed(onClose),
            },
            isPopup: true
        );

    private void ShowNextCard(int card)
    {
        // Comes first, because the check can find the event lost, and then the postcards must not
        // move.
        CheckEventLost(showMethod: true);
        if (!IsLost)
            _cardsViewer.MoveContentToSlideIndex(card, withAnimation: true);
    }
}
