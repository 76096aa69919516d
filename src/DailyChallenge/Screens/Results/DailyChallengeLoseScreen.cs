using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>The day is still open: the same position again, or another day.</summary>
public sealed class DailyChallengeLoseScreen : DailyChallengeGameResultScreen
{
    [Authored] private Button _restartButton = null!;

    public override string ScreenId => "dc_lose_screen";

    /// <summary>The opponent has won, so nothing of the day is done.</summary>
    public override void Open(DailyChallengeGameResultScreenSettings settings)
    {
        base.Open(settings);
        DailyChallengeAnalytics.DailyChallengeLoseScreen(GetWidgetsForAnalytics(), completedPercent: 0, DailyChallengeContext.Service<IDailyChallengeAppStateSender>().LevelId, settings.Month);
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
        if (!TryLeave()) return;
        DailyChallengeAnalytics.DailyChallengeLoseScreenClose(GetWidgetsForAnalytics(), LoseScreenAction.restart);
        Settings.OnRestart?.Invoke();
    }
}
