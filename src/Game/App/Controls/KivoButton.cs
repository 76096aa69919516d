using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>Beside a button: lets a screen add its actions when it gets input and drop them all when it loses it.</summary>
public class KivoButton : Component
{
    private Button Button => field ??= Node.Get<Button>() ?? throw new InvalidOperationException($"{this} needs a button beside it");

    public virtual void Subscribe(Action action) => Button.Clicked += action;
    public virtual void Unsubscribe(Action action) => Button.Clicked -= action;
    public virtual void UnsubscribeAll() => Button.ClearClicked();
}
