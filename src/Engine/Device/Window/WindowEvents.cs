using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    /// <summary>
    /// In nanoseconds. Faster presses are ignored, because some window managers check each click first, and it may then
    /// arrive twice.
    /// </summary>
    private const ulong MinPressInterval = 50_000_000;

    /// <summary>In nanoseconds. After half an hour without input, the player is considered away.</summary>
    private const ulong MaxIdleTime = 30 * 60 * 1_000_000_000UL;

    private int _pressedButtons; // one bit for each button that was pressed on the screen and is still down
    private (SDLButton Button, ulong Time) _lastPress;

    /// <summary>Raised when the window was resized or uncovered and has to be drawn again.</summary>
    public event Action? RedrawNeeded;
    public event Action<bool>? FocusChanged;

    /// <summary>Raised when the machine's theme or language has changed.</summary>
    public event Action? SystemSettingsChanged;

    /// <summary>Raised when the player has closed the window or the system wants the game to end.</summary>
    public event Action? CloseRequested;

    public void Poll(IInputSink sink)
    {
        if (IsDisconnected)
        {
            CloseRequested?.Invoke(); // reading events from a desktop that has ended could hang
            return;
        }
        SDL_Event happened;
        while (TryRead(&happened))
            HandleEvent(happened, sink);
        CheckPosition();
        _isEscapeHeldElsewhere = _isEscapeHeldElsewhere && IsEscapeDown;

        var isWatched =
            KeepAwake
            && (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0
            && SDL_GetTicksNS() - _lastPress.Time < MaxIdleTime;
        if (isWatched)
            SDL_DisableScreenSaver();
        else
            SDL_EnableScreenSaver(); // both do nothing if they are called again
    }

    /// <summary>
    /// Reads the next event. Also returns false while the sound system is being closed. Its events are then read in the
    /// next frame.
    /// </summary>
    private static bool TryRead(SDL_Event* happened)
    {
        if (!SoundOutput.EventsLock.TryEnter())
            return false;
        try
        {
            return SDL_PollEvent(happened);
        }
        finally
        {
            SoundOutput.EventsLock.Exit();
        }
    }

    private void HandleEvent(in SDL_Event happened, IInputSink sink)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var to = _view.ToScreen(happened.motion.x, happened.motion.y);
                if (_pressedButtons != 0 || _view.IsOnScreen(to))
                    sink.Move(to);
                else
                    sink.Leave();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                if (_pressedButtons == 0)
                    sink.Leave();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                HandleButton(happened.button, sink);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var over = _view.ToScreen(happened.wheel.mouse_x, happened.wheel.mouse_y);
                if (_view.IsOnScreen(over))
                    sink.Wheel(over, new(happened.wheel.x, happened.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                HandleKey(happened.key, sink);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                if (happened.text.GetText() is { Length: > 0 } text)
                    sink.Type(text);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                OnResized();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                OnResized();
                if (_screen.Profile.CanRotate && IsInNormalState)
                    LimitSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED
            or SDL_EventType.SDL_EVENT_WINDOW_RESTORED
            or SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN
            or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                if (happened.Type == SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN)
                    OnLeftFullScreen();
                SetFixedAspectRatio(!IsMaximisedOrFullScreen);
                RedrawNeeded?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_DISPLAY_REMOVED
            or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED
            or SDL_EventType.SDL_EVENT_DISPLAY_MOVED:
                _movedAt = SDL_GetTicksNS();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                RedrawNeeded?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                _isEscapeHeldElsewhere = IsEscapeDown;
                RedrawTitleBar();
                FocusChanged?.Invoke(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                if (_pressedButtons != 0)
                    sink.Leave(); // the release may go to another window
                _pressedButtons = 0;
                RedrawTitleBar();
                FocusChanged?.Invoke(false);
                break;
            case SDL_EventType.SDL_EVENT_SYSTEM_THEME_CHANGED or SDL_EventType.SDL_EVENT_LOCALE_CHANGED:
                SystemSettingsChanged?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_QUIT:
                CloseRequested?.Invoke();
                break;
        }
    }

    /// <summary>
    /// Draws again after the focus has changed, because some Wayland desktops let the program draw the title bar. Its
    /// new look is only shown together with the next picture.
    /// </summary>
    private void RedrawTitleBar()
    {
        if (IsWayland)
            RedrawNeeded?.Invoke();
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

        // A press outside the screen is ignored. A release there ends a press that started on the screen.
        var at = _view.ToScreen(happened.x, happened.y);
        var bit = 1 << (int)button;
        if (happened.down && _view.IsOnScreen(at))
        {
            _pressedButtons |= bit;
            sink.Press(at, button);
        }
        else if (!happened.down && (_pressedButtons & bit) != 0)
        {
            _pressedButtons &= ~bit;
            sink.Release(at, button);
            if (happened.which == SDL_TOUCH_MOUSEID)
                sink.Leave(); // a finger that has been lifted does not hover
        }
    }
}
