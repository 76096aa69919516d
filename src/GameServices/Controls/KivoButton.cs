using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Connects a button with the actions of its screen. The screen adds its actions when it gets input, and removes them
/// all when it loses input.
/// </summary>
public class KivoButton : Component
{
    protected Button Button =>
        field ??= Node.Get<Button>() ?? throw new InvalidOperationException($"{this} needs a button on the same node");

    private readonly List<(Delegate Action, object? Value, Action Listener)> _actionsWithValue = [];

    public virtual void Subscribe(Action action) => Button.Clicked += action;

    /// <summary>Adds an action that several buttons share, with the value for this button.</summary>
    public virtual void Subscribe<T>(Action<T> action, T value)
    {
        _actionsWithValue.Add((action, value, () => action(value)));
        Subscribe(_actionsWithValue[^1].Listener);
    }

    public virtual void Unsubscribe<T>(Action<T> action, T value)
    {
        var index = _actionsWithValue.FindIndex(one => one.Action.Equals(action) && Equals(one.Value, value));
        if (index < 0)
            return;
        Unsubscribe(_actionsWithValue[index].Listener);
        _actionsWithValue.RemoveAt(index);
    }

    public virtual void Unsubscribe(Action action) => Button.Clicked -= action;

    public virtual void UnsubscribeAll()
    {
        _actionsWithValue.Clear();
        Button.RemoveClickListeners();
    }
}
