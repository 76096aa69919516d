using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <param name="TargetRect">The button that asked for it. On tablets the panel appears there, and in the menu over the menu's sheet.</param>
/// <param name="IsMenu">Opened from the menu and not after a game.</param>
public sealed record DifficultySelectSettings(Box? TargetRect, bool IsMenu);

/// <summary>The first question of a new match. The second one is the number of wins.</summary>
public sealed class DifficultySelectWindowController : AbstractWindowController<DifficultySelectWindowView>, IOpen<DifficultySelectSettings>
{
    private readonly DifficultyProvider _difficultyProvider = Service<DifficultyProvider>();
    private readonly ProgressProvider _progressProvider = Service<ProgressProvider>();
    private readonly IKivoUtils _kivoUtils = Service<IKivoUtils>();
    private DifficultySelectSettings _settings = new(null, IsMenu: true);

    public override string ScreenId => Constants.ScreenId.SelectDifficulty;

    public void Open(DifficultySelectSettings settings) => _settings = settings;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        // Each time, because it also comes back by itself when the player leaves the next question.
        var menu = _settings.IsMenu ? World.Current.First<MainMenuWindowView>() : null;
        _view.TargetRect = _settings.TargetRect ?? menu?.NewGameButtonBox;
        _view.MenuSheet = menu?.Sheet.Sheet;
        _view.SetUnlocked(_progressProvider);
        base.OnShow(playAnimation, onComplete);
        _kivoUtils.StatusBar = _settings.IsMenu ? StatusBarStyle.Dark : StatusBarStyle.Light;
    }

    protected override void OnSubscribe() => _view.Subscribe(OnSelected, OnCancel);

    private void OnSelected(DifficultyType difficulty)
    {
        _difficultyProvider.SetType(difficulty, 0);
        _manager.Open<GameOptionsWindowController>(new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp));     // over what is there
    }

    private void OnCancel() => _manager.Back();
}
