using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    private const SDL_Keymod Shift = SDL_Keymod.SDL_KMOD_SHIFT;
    private const SDL_Keymod ByWords = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT;
    private const SDL_Keymod Shortcut = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI;

    private const nuint EscapeOfX11 = 0xFF1B;
    private const int KeysOfX11 = 256;

    /// <summary>
    /// Whether Escape is still held down after it has closed another program's window. X11 repeats such a key here as
    /// if it were pressed again.
    /// </summary>
    private bool _isEscapeHeldElsewhere;

    /// <summary>
    /// Whether keys are converted to text. The system shows an on-screen keyboard then if there is no other.
    /// </summary>
    public bool TakesText
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value)
                SDL_StartTextInput(_window);
            else
                SDL_StopTextInput(_window);
        }
    }

    /// <summary>Text that the player copied last, in any program.</summary>
    public static string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    private void HandleKey(in SDL_KeyboardEvent pressed, IInputSink sink)
    {
        if (pressed.key == SDL_Keycode.SDLK_ESCAPE)
        {
            if (!pressed.repeat && !_isEscapeHeldElsewhere)
                sink.Back();
            return;
        }
        if (HandleWindowKey(pressed))
            return;
        if (
            KeyOf(pressed.key, IsShortcut(pressed.mod)) is { } key
            && !(pressed.repeat && key is Key.Enter or Key.Space or Key.Undo)
        ) // one press is one click
            sink.Press(
                key,
                ((pressed.mod & Shift) != 0 ? Modifiers.Shift : 0)
                    | ((pressed.mod & ByWords) != 0 ? Modifiers.Control : 0)
            );
    }

    /// <summary>
    /// Whether Escape is held down. Always false where the system does not repeat keys that were pressed in another
    /// window.
    /// </summary>
    private bool IsEscapeDown
    {
        get
        {
            var display = SDL_GetPointerProperty(
                SDL_GetWindowProperties(_window),
                SDL_PROP_WINDOW_X11_DISPLAY_POINTER,
                0
            );
            if (display == 0)
                return false;
            var down = stackalloc byte[KeysOfX11 / 8];
            ReadKeys(display, down);
            var escape = KeyFor(display, EscapeOfX11);
            return (down[escape / 8] & 1 << escape % 8) != 0;
        }
    }

    [LibraryImport("libX11.so.6", EntryPoint = "XQueryKeymap")]
    private static partial void ReadKeys(nint display, byte* down);

    [LibraryImport("libX11.so.6", EntryPoint = "XKeysymToKeycode")]
    private static partial byte KeyFor(nint display, nuint meaning);

    /// <summary>
    /// Returns whether the modifier keys make a shortcut. Alt with Ctrl means AltGr, which types letters. With Shift,
    /// most shortcuts have another meaning, such as redo.
    /// </summary>
    private static bool IsShortcut(SDL_Keymod held) => (held & Shortcut) != 0 && (held & (Alt | Shift)) == 0;

    private static Key? KeyOf(SDL_Keycode code, bool isShortcut) =>
        code switch
        {
            SDL_Keycode.SDLK_LEFT => Key.Left,
            SDL_Keycode.SDLK_RIGHT => Key.Right,
            SDL_Keycode.SDLK_UP => Key.Up,
            SDL_Keycode.SDLK_DOWN => Key.Down,
            SDL_Keycode.SDLK_HOME => Key.Home,
            SDL_Keycode.SDLK_END => Key.End,
            SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
            SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
            SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
            SDL_Keycode.SDLK_DELETE => Key.Delete,
            SDL_Keycode.SDLK_TAB => Key.Tab,
            SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
            SDL_Keycode.SDLK_SPACE => Key.Space,
            SDL_Keycode.SDLK_A when isShortcut => Key.SelectAll,
            SDL_Keycode.SDLK_X when isShortcut => Key.Cut,
            SDL_Keycode.SDLK_C when isShortcut => Key.Copy,
            SDL_Keycode.SDLK_V when isShortcut => Key.Paste,
            SDL_Keycode.SDLK_Z when isShortcut => Key.Undo,
            _ => null,
        };
}
