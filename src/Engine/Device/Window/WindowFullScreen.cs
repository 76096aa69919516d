using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    private const SDL_Keymod Control = SDL_Keymod.SDL_KMOD_CTRL;
    private const SDL_Keymod Alt = SDL_Keymod.SDL_KMOD_ALT;

    /// <summary>
    /// Whether the window covers the whole monitor, without a title bar. The system may need a moment to apply a
    /// change.
    /// </summary>
    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set
        {
            if (value == IsFullScreen)
                return;
            UpdatePlace(); // the size of the smaller window can only be read before the change
            if (value && IsWayland && IsMaximised) // see OnLeftFullScreen
            {
                SDL_RestoreWindow(_window);
                SDL_SyncWindow(_window);
            }
            SDL_SetWindowFullscreen(_window, value);
        }
    }

    /// <summary>
    /// Maximises the window again after full screen on Wayland, where it must not be maximised during full screen. The
    /// library that draws the title bar would otherwise return to a size that is too high by that bar, and the desktop
    /// would end the game.
    /// </summary>
    private void OnLeftFullScreen()
    {
        if (IsWayland && _place.IsMaximised)
            SDL_MaximizeWindow(_window);
    }

    /// <summary>
    /// Handles the keys for the window itself: F11 and Alt+Enter for full screen, and Ctrl+Q to close it. A Mac has its
    /// own keys for both in the system's menu bar, Ctrl+Cmd+F and Cmd+Q.
    /// </summary>
    /// <returns>Whether the key was one of them. The game must not get it then.</returns>
    private bool HandleWindowKey(in SDL_KeyboardEvent pressed)
    {
        if (OperatingSystem.IsMacOS())
            return false;
        var (hasControl, hasAlt) = ((pressed.mod & Control) != 0, (pressed.mod & Alt) != 0);
        var isEnter = pressed.key is SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_KP_ENTER;
        if (pressed.key == SDL_Keycode.SDLK_F11 || isEnter && hasAlt)
        {
            if (!pressed.repeat)
                IsFullScreen = !IsFullScreen;
            return true;
        }
        // Alt with Ctrl means AltGr, which types letters: "@" is on the same key in German.
        if (pressed.key != SDL_Keycode.SDLK_Q || !hasControl || hasAlt)
            return false;
        CloseRequested?.Invoke();
        return true;
    }
}
