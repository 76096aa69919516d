/*
 * Carries the newly unlocked difficulty from the opener's settings to the view, and keeps it for
 * the player's answer. Continue makes it the current difficulty and goes on to the options window,
 * while later only closes this one. The showing and both answers are reported to analytics under
 * the same ScreenId.
 */
using KivoChess.Chess;
using KivoChess.Ui;

namespace KivoChess.Game;

public sealed class DifficultyUnlockedSettings
{
    public DifficultyType UnlockedDifficulty { get; set; }
}

/// <summary>Tells the player that a win has unlocked a difficulty, and offers a match with it.</summary>
public sealed class DifficultyUnlockedWindowController
    : AbstractWindowController<DifficultyUnlockedWindow>,
        IOpen<DifficultyUnlockedSettings>
{
    private readonly DifficultyProvider _difficultyProvider = Service<DifficultyProvider>();
    private readonly KivoChessAnalytics _analytics = Service<KivoChessAnalytics>();
    private DifficultyType _unlockedDifficulty;

    public override string ScreenId => Constants.ScreenId.DifficultyUnlockedPopup;

    public void Open(DifficultyUnlockedSettings settings)
    {
        // Kept because OnContinueButton needs it after Open has returned.
        _unlockedDifficulty = settings.UnlockedDifficulty;
        _view.SetDifficultyUnlocked(_unlockedDifficulty);
    }

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        base.OnShow(playAnimation, onComplete);
        _analytics.SendGScreen(ScreenId);
    }

    protected override void OnSubscribe() => _view.Subscribe(OnContinueButton, OnLaterButton);

    private void OnContinueButton()
    {
        // Set before the options window opens, since that window starts the match without being
        // told a difficulty.
        _difficultyProvider.SetType(_unlockedDifficulty, 0);
        // The previous window is not opened again, because the options window takes its place at
        // once.
        _manager.Close<DifficultyUnlockedWindowController>(withOpenPrevious: false);
        _manager.Open<GameOptionsWindowController>();
        _analytics.SendGScreenAction(ScreenId, "try_now");
    }

    private void OnLaterButton()
    {
        _manager.Close<DifficultyUnlockedWindowController>();
        _analytics.SendGScreenAction(ScreenId, "later");
    }
}
