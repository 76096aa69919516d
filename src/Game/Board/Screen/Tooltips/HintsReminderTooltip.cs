using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Shows new players where they can choose what the board tells them.</summary>
public sealed class HintsReminderTooltip : GameScreenTooltip
{
    private InputLocker.InputLock? _gameInputLock;

    protected override float BodyScaleX => ChessConstants.HintsReminderTooltipBodyScaleX;

    private static GameScreenVc Screen =>
        ((IControllersFactory)ProjectContext.GetInstance<WindowsManager>()!).GetController<GameScreenVc>()!;

    /// <summary>Nothing can be touched while it comes, and everything but the board while it is there.</summary>
    public void ShowAnimated()
    {
        var locker = ProjectContext.GetInstance<InputLocker>()!;
        _gameInputLock?.Unlock();
        _gameInputLock = locker.LockInput(LockType.All);
        Show(Screen.HintsReminderTooltipStart.WorldPosition, Screen.HintsReminderTooltipEnd.WorldPosition, () =>
        {
            _gameInputLock.Unlock();
            _gameInputLock = locker.LockInput(LockType.Game);
        });
    }

    public override void HideAnimated() => Hide(Screen.HintsReminderTooltipStart.WorldPosition, Unlock);

    /// <summary>Locks outlive scenes.</summary>
    protected override void OnDestroyed() => Unlock();

    private void Unlock()
    {
        _gameInputLock?.Unlock();
        _gameInputLock = null;
    }
}
