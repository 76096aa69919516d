using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>Shows new players where they can choose what the board tells them.</summary>
public sealed class HintsReminderTooltip : GameScreenTooltip
{
    private const float Margin = 16;
    private InputLocker.InputLock? _gameInputLock;

    protected override float BodyScaleX => ChessConstants.HintsReminderTooltipBodyScaleX;

    private static GameScreenVc Screen =>
        ((IControllersFactory)ProjectContext.Service<WindowsManager>()).GetController<GameScreenVc>()!;

    /// <summary>Nothing can be touched while it comes, and everything but the board while it is there.</summary>
    public void ShowAnimated()
    {
        var locker = ProjectContext.Service<InputLocker>();
        _gameInputLock?.Unlock();
        _gameInputLock = locker.LockInput(LockType.All);
        var button = Screen.HintsReminderTooltipEnd.WorldPosition;
        Show("game_screen_hints_reminder", Screen.HintsReminderTooltipStart.WorldPosition, button, () =>
        {
            _gameInputLock.Unlock();
            _gameInputLock = locker.LockInput(LockType.Game);
        });
        // The bubble reaches from the button inwards, and only a little towards the nearer edge of the screen.
        var outwards = MathF.Min(Box.Size.X / 2 - MathF.Abs(Box.ToLocal(button).X) - Margin, TooltipBody.Size.X / 2);
        TooltipBody.Pivot = TooltipBody.Pivot with { X = 1 - outwards / TooltipBody.Size.X };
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
