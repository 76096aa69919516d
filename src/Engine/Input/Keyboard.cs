namespace KivoChess.Engine;

/// <summary>Implemented by components that can get the keyboard, such as a text field or a list.</summary>
public interface ITyping
{
    /// <summary>Whether the component needs typed text in addition to keys such as the arrows.</summary>
    bool WantsText => false;

    void OnKey(Key key, Modifiers held);
    void OnText(string text) { }

    /// <summary>Called when the component has lost the keyboard.</summary>
    void OnTypingEnd();
}

/// <summary>
/// Passes keys to the component that has the keyboard. A component keeps it until it returns it or the player presses
/// outside it. Escape takes the keyboard away too, and then does nothing else.
/// </summary>
public sealed class Keyboard
{
    private readonly World _world;

    internal Keyboard(World world) => _world = world;

    public ITyping? Owner { get; private set; }

    public void GiveTo(ITyping owner)
    {
        if (Owner != owner)
            Change(owner);
    }

    /// <summary>Takes the keyboard from a component. Does nothing if another one has it by now.</summary>
    public void TakeFrom(ITyping owner)
    {
        if (Owner == owner)
            Change(null);
    }

    /// <returns>Whether a component had the keyboard.</returns>
    internal bool Release()
    {
        if (Owner is null)
            return false;
        Change(null);
        return true;
    }

    /// <returns>Whether a component has the keyboard and has got the key.</returns>
    internal bool Press(Key key, Modifiers held)
    {
        if (Owner is not { } owner)
            return false;
        CallOwner(owner, one => one.OnKey(key, held));
        return true;
    }

    internal void Type(string text)
    {
        if (Owner is { } owner)
            CallOwner(owner, one => one.OnText(text));
    }

    internal void OnPointerPress(Node? hit)
    {
        for (; hit is not null; hit = hit.Parent)
            if (Owner is Component owner && owner.Node == hit)
                return;
        Release();
    }

    private void Change(ITyping? owner)
    {
        var before = Owner;
        Owner = owner;
        if (_world.HasWindow)
            _world.Window.TakesText = owner is { WantsText: true };
        if (before is not null)
            CallOwner(before, static one => one.OnTypingEnd());
    }

    private void CallOwner(ITyping owner, Action<ITyping> what)
    {
        try
        {
            what(owner);
        }
        catch (Exception problem)
        {
            _world.Log.Error(problem, owner);
        }
    }
}
