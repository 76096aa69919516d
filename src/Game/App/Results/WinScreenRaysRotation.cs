using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>Turns the rays for as long as they are shown.</summary>
public sealed class WinScreenRaysRotation : Component
{
    [Authored] private float _degreesPerSecond;
    private Tween? _rotation;

    protected override void OnActivated()
    {
        if (_rotation is { Active: true }) _rotation.Resume();
        else _rotation = Node.TurnBy(_degreesPerSecond, 1).Ease(Eases.Linear).Repeat(-1, Repeat.Add);
    }

    protected override void OnDeactivated() => _rotation?.Pause();
}
