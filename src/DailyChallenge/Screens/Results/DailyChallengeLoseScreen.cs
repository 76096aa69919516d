using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>The result of a lost day. The player can try the same position again or go to the calendar.</summary>
public sealed class DailyChallengeLoseScreen : DailyChallengeGameResultScreen
{
    [Authored]
    private Button _restartButton = null!;

    public override string ScreenId => "dc_lose_screen";

    /// <summary>Opens the screen and reports a progress of 0, because the day is lost.</summary>
    public override void Open(DailyChallengeGameResultScreenSettings settings)
    {
        base.Open(settings);
        DailyChallengeAnalytics.DailyChallengeLoseScreen(
            GetWidgetsForAnalytics(),
            completedPercent: 0,
            DailyChallengeContext.Service<IDailyChallengeAppStateSender>().LevelId,
            settings.Month
        );
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        _restartButton.Clicked += OnRestart;
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _restartButton.Clicked -= OnRestart;
    }

    protected override void OnBack() => Leave(LoseScreenAction.back);

    protected override void OnMainButton() => Leave(LoseScreenAction.calendar);

    private void Leave(LoseScreenAction action)
    {
        DailyChallengeAnalytics.DailyChallengeLoseScreenClose(GetWidgetsForAnalytics(), action);
        base.OnMainButton();
    }

    private void OnRestart()
    {
        if (!TryLeave())
            return;
        DailyChallengeAnalytics.DailyChallengeLoseScreenClose(GetWidgetsForAnalytics(), LoseScreenAction.restart);
        Settings.OnRestart?.Invoke();
    }
}
