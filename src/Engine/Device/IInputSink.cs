using System.Numerics;

namespace KivoChess.Engine;

public enum PointerButton
{
    Left,
    Middle,
    Right,
}

/// <summary>Keys other than Escape that have a meaning: for typing, and for programs that are used at a desk.</summary>
public enum Key
{
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Backspace,
    Delete,
    Tab,
    Enter,
    Space,
    SelectAll,
    Cut,
    Copy,
    Paste,
    Undo,
}

/// <summary>
/// Modifier keys that are held down. Control means the key that moves by whole words on this machine.
/// </summary>
[Flags]
public enum Modifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
}

/// <summary>
/// Receives input from the window or from a test. Positions are in screen pixels from the lower left corner.
/// </summary>
public interface IInputSink
{
    void Move(Vector2 at);
    void Press(Vector2 at, PointerButton button);
    void Release(Vector2 at, PointerButton button);
    void Wheel(Vector2 at, Vector2 steps);

    /// <summary>The back key of a phone was pressed: Escape, or the back button of a mouse.</summary>
    void Back();

    /// <summary>A key was pressed, or is repeated while it is held down.</summary>
    void Press(Key key, Modifiers held = Modifiers.None);

    /// <summary>Text was typed with one or several keys. Only called while a component has the keyboard.</summary>
    void Type(string text);

    /// <summary>
    /// The pointer has left the screen, or the system has taken it away during a press. Such a press ends without a
    /// click.
    /// </summary>
    void Leave();
}
