using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    private const SDL_Keymod Shift = SDL_Keymod.SDL_KMOD_SHIFT;
    private const SDL_Keymod ByWords = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT;
    private const SDL_Keymod Shortcut = SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI;

    /// <summary>The system turns keys into text only while somebody wants it, and shows its own keyboard where there is no other.</summary>
    public bool TakesText
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (value) SDL_StartTextInput(_window); else SDL_StopTextInput(_window);
        }
    }

    /// <summary>What the player copied last, here or elsewhere.</summary>
    public static string Clipboard
    {
        get => SDL_GetClipboardText() ?? "";
        set => SDL_SetClipboardText(value);
    }

    private static void TakeKey(in SDL_KeyboardEvent pressed, IInputSink sink)
    {
        if (pressed.key == SDL_Keycode.SDLK_ESCAPE)
        {
            if (!pressed.repeat) sink.Back();
            return;
        }
        if (KeyOf(pressed.key, (pressed.mod & Shortcut) != 0) is { } key)
            sink.Press(key, ((pressed.mod & Shift) != 0 ? Held.Shift : 0) | ((pressed.mod & ByWords) != 0 ? Held.Control : 0));
    }

    private static Key? KeyOf(SDL_Keycode code, bool isShortcut) => code switch
    {
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_BACKSPACE => Key.Backspace,
        SDL_Keycode.SDLK_DELETE => Key.Delete,
        SDL_Keycode.SDLK_TAB => Key.Tab,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER => Key.Enter,
        SDL_Keycode.SDLK_A when isShortcut => Key.SelectAll,
        SDL_Keycode.SDLK_X when isShortcut => Key.Cut,
        SDL_Keycode.SDLK_C when isShortcut => Key.Copy,
        SDL_Keycode.SDLK_V when isShortcut => Key.Paste,
        _ => null,
    };
}
