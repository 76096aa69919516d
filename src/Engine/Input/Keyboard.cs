namespace KivoChess.Engine;

/// <summary>What a component implements to be given the keyboard: a field to type into, or a list to choose from.</summary>
public interface ITyping
{
    /// <summary>Not only keys such as the arrows, but also what is written with them.</summary>
    bool WantsText => false;

    void OnKey(Key key, Modifiers held);
    void OnText(string text) { }

    /// <summary>The keyboard is somebody else's now, or nobody's.</summary>
    void OnTypingEnd();
}

/// <summary>
/// Decides who hears the keys. One component at a time has the keyboard, until it gives it back or the player presses beside it. Escape, too,
/// takes it away, and does nothing else then.
/// </summary>
public sealed class Keyboard
{
    private readonly World _world;

    internal Keyboard(World world) => _world = world;

    public ITyping? Owner { get; private set; }

    public void GiveTo(ITyping owner)
    {
        if (Owner != owner) Change(owner);
    }

    /// <summary>Does nothing if it is somebody else's by now.</summary>
    public void TakeFrom(ITyping owner)
    {
        if (Owner == owner) Change(null);
    }

    /// <returns>Whether anybody had it.</returns>
    internal bool Release()
    {
        if (Owner is null) return false;
        Change(null);
        return true;
    }

    /// <returns>Whether somebody has the keyboard, and so the key.</returns>
    internal bool Press(Key key, Modifiers held)
    {
        if (Owner is not { } owner) return false;
        CallOwner(owner, one => one.OnKey(key, held));
        return true;
    }

    internal void Type(string text)
    {
        if (Owner is { } owner) CallOwner(owner, one => one.OnText(text));
    }

    internal void OnPointerPress(Node? hit)
    {
        for (; hit is not null; hit = hit.Parent)
            if (Owner is Component owner && owner.Node == hit) return;
        Release();
    }

    private void Change(ITyping? owner)
    {
        var before = Owner;
        Owner = owner;
        if (_world.HasWindow) _world.Window.TakesText = owner is { WantsText: true };
        if (before is not null) CallOwner(before, static one => one.OnTypingEnd());
    }

    private void CallOwner(ITyping owner, Action<ITyping> what)
    {
        try { what(owner); }
        catch (Exception problem) { _world.Log.Error(problem, owner); }
    }
}
