using System.Numerics;

namespace KivoChess.Engine;

public enum PointerButton { Left, Middle, Right }

/// <summary>Keys that mean something besides Escape: for programs that are used at a desk, and for typing.</summary>
public enum Key { Left, Right, Up, Down, Home, End, PageUp, PageDown, Backspace, Delete, Tab, Enter, Space, SelectAll, Cut, Copy, Paste, Undo }

/// <summary>What is held down beside a key. Control stands for whatever the machine has for going by whole words.</summary>
[Flags]
public enum Modifiers { None = 0, Shift = 1, Control = 2 }

/// <summary>
/// Where input goes: the window calls it, and tests do. Positions are in the screen's pixels from the lower left corner.
/// </summary>
public interface IInputSink
{
    void Move(Vector2 at);
    void Press(Vector2 at, PointerButton button);
    void Release(Vector2 at, PointerButton button);
    void Wheel(Vector2 at, Vector2 steps);
    /// <summary>The back key of a phone: Escape, or the back button of a mouse.</summary>
    void Back();
    /// <summary>A key went down, or is held down and repeats.</summary>
    void Press(Key key, Modifiers held = Modifiers.None);
    /// <summary>Characters were typed, be it with one key or with several. Only while somebody has the keyboard.</summary>
    void Type(string text);
    /// <summary>The pointer left the screen, or was taken away in the middle of a press, which then ends without a click.</summary>
    void Leave();
}
