using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <param name="IsMenu">Whether the panel is opened from the menu, and not after a game.</param>
public sealed record DifficultySelectSettings(bool IsMenu);

/// <summary>
/// Lets the player choose the difficulty of a new match. The number of wins is chosen in the next window.
/// </summary>
public sealed class DifficultySelectWindowController
    : AbstractWindowController<DifficultySelectWindowView>,
        IOpen<DifficultySelectSettings>
{
    private readonly DifficultyProvider _difficultyProvider = Service<DifficultyProvider>();
    private readonly ProgressProvider _progressProvider = Service<ProgressProvider>();
    private readonly IKivoUtils _kivoUtils = Service<IKivoUtils>();
    private DifficultySelectSettings _settings = new(IsMenu: true);

    public override string ScreenId => Constants.ScreenId.SelectDifficulty;

    public void Open(DifficultySelectSettings settings) => _settings = settings;

    protected override void OnShow(bool playAnimation, Action onComplete)
    {
        // Set each time, because the panel also appears again when the player returns from the next window.
        _view.SetUnlocked(_progressProvider);
        base.OnShow(playAnimation, onComplete);
        _kivoUtils.StatusBar = _settings.IsMenu ? StatusBarStyle.Dark : StatusBarStyle.Light;
    }

    protected override void OnSubscribe() => _view.Subscribe(OnSelected, OnCancel);

    private void OnSelected(DifficultyType difficulty)
    {
        _difficultyProvider.SetType(difficulty, 0);
        _manager.Open<GameOptionsWindowController>(
            new KivoTransition(KivoTransitionType.Forward, KivoTransitionDirection.DownToUp)
        ); // opens over this window
    }

    private void OnCancel() => _manager.Back();
}
