using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

/// <summary>
/// This part passes on what the mouse does, and finds out what the system has not reported: where the pointer is after
/// the window has changed, and buttons that were released while the window was hidden.
/// </summary>
public sealed unsafe partial class Window
{
    /// <summary>
    /// In nanoseconds. Faster presses are ignored, because some window managers check each click first, and it may then
    /// arrive twice.
    /// </summary>
    private const ulong MinPressInterval = 50_000_000;

    // These fields have one bit for each button, like the window library.
    private int _pressedButtons; // pressed on the screen and still down
    private int _interruptedButtons; // still down when the window lost the focus
    private int _stuckButtons; // released without a report, so that the library ignores their next press

    private (SDLButton Button, ulong Time) _lastPress;
    private bool _isPointerOutdated; // whether the window may have changed under a resting pointer

    /// <summary>Whether the player holds down a mouse button anywhere on the desktop.</summary>
    private static bool IsMouseButtonDown => HeldButtons != 0;

    private static int HeldButtons => (int)SDL_GetGlobalMouseState(null, null);

    private void MovePointer(float x, float y, IInputSink sink)
    {
        var to = _view.ToScreen(x, y);
        if (_pressedButtons != 0 || _view.IsOnScreen(to))
            sink.Move(to);
        else
            sink.Leave();
    }

    /// <summary>
    /// Reports the pointer's position again after the window was moved or resized by something else than the mouse,
    /// such as F11. The system only reports it when the mouse moves.
    /// </summary>
    private void UpdatePointer(IInputSink sink)
    {
        float x;
        float y;
        int left;
        int top;
        if (!_isPointerOutdated)
            return;
        _isPointerOutdated = false;
        if (SDL_GetMouseFocus() != _window)
            return;
        SDL_GetGlobalMouseState(&x, &y);
        SDL_GetWindowPosition(_window, &left, &top);
        MovePointer(x - left, y - top, sink);
    }

    private void HandleButton(in SDL_MouseButtonEvent happened, IInputSink sink)
    {
        if (happened.down)
        {
            if (happened.Button == _lastPress.Button && happened.timestamp - _lastPress.Time < MinPressInterval)
                return;
            _lastPress = (happened.Button, happened.timestamp);
        }
        if (happened.Button == SDLButton.SDL_BUTTON_X1 && happened.down)
            sink.Back();
        PointerButton? known = happened.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
            SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
            SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
            _ => null,
        };
        if (known is not { } button)
            return;

        var at = _view.ToScreen(happened.x, happened.y);
        var bit = 1 << (int)button;
        if (happened.down || (_stuckButtons & bit) != 0)
            Press(at, button, sink);
        _interruptedButtons &= ~bit;
        if (happened.down || (_pressedButtons & bit) == 0)
            return;
        _pressedButtons &= ~bit;
        sink.Release(at, button);
        if (happened.which == SDL_TOUCH_MOUSEID)
            sink.Leave(); // a finger that has been lifted does not hover
    }

    /// <summary>
    /// Starts a press. Ignored outside the screen, while a release there ends a press that started on the screen.
    /// </summary>
    private void Press(Vector2 at, PointerButton button, IInputSink sink)
    {
        var bit = 1 << (int)button;
        _stuckButtons &= ~bit;
        if (!_view.IsOnScreen(at))
            return;
        _pressedButtons |= bit;
        sink.Press(at, button);
    }

    /// <summary>Ends all presses, because their releases may go to another window.</summary>
    private void InterruptPresses(IInputSink sink)
    {
        if (_pressedButtons != 0)
            sink.Leave();
        _interruptedButtons |= _pressedButtons;
        _pressedButtons = 0;
    }

    /// <summary>
    /// Finds the buttons whose next press the library will ignore, because it still considers them pressed. This
    /// happens if the window disappears under a pressed button: X11 then reports the release to no window.
    /// </summary>
    /// <param name="released">Interrupted buttons that were already up before the last events were read.</param>
    private void FindStuckButtons(int released)
    {
        if (OperatingSystem.IsLinux() && !IsWayland)
            _stuckButtons |= released & _interruptedButtons;
        _interruptedButtons &= ~released;
    }
}
