/*
 * Gives tests an event screen with a single button. Showing it visits the waiting reward and
 * checks whether the event is lost, and a tap asks the app to start the first level that is not
 * complete.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>Minimal screen of an event, without a map or pictures. Its button starts the next level.</summary>
[PackSafe]
public sealed class BareEventScreen : LiveOpsEventScreenBase
{
    [Authored]
    private Button _playButton = null!;

    /// <summary>
    /// Null without an event, without levels or when all levels are complete.
    /// </summary>
    public override LiveOpsLevel? CurrentLevel =>
        Event?.GetAllLevels()?.Find(level => level.State != LiveOpsLevelState.Complete);

    protected override void ShowLogic(Action? onComplete)
    {
        base.ShowLogic(onComplete);
        LiveOpsUiAdapter.AppPopupStateChanged += OnAppPopupStateChanged;
        Event?.VisitReward();
        CheckEventLost(showMethod: true);
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _playButton.Clicked += Play;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        // Without this, subscribing again would make one tap request the level twice.
        _playButton.Clicked -= Play;
    }

    private void Play()
    {
        // A level can only come from an event, so Event is not null inside. Without a level the
        // tap does nothing.
        if (CurrentLevel is { } level)
            EventsController.AppStateSender.RequestLevelStart(
                new(
                    Event!.Config.LevelPack!.Id,
                    level.LevelId,
                    level.LevelNum,
                    level.Difficulty,
                    level.Progress,
                    _playButton.Box
                )
            );
    }
}
