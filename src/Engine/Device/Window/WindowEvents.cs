using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    /// <summary>In nanoseconds. After half an hour without input, the player is considered away.</summary>
    private const ulong MaxIdleTime = 30 * 60 * 1_000_000_000UL;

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
        // Checked before the events are read, so that a release that was reported is among them.
        var released = _interruptedButtons == 0 ? 0 : _interruptedButtons & ~HeldButtons;
        SDL_Event happened;
        while (TryRead(&happened))
            HandleEvent(happened, sink);
        FindStuckButtons(released);
        UpdatePointer(sink);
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
                MovePointer(happened.motion.x, happened.motion.y, sink);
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
            case SDL_EventType.SDL_EVENT_WINDOW_MOVED:
                _isPointerOutdated = true;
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
                InterruptPresses(sink);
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
}
