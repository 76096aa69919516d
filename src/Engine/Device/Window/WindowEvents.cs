using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    /// <summary>In nanoseconds. Some window managers look at each click first and hand it on, and then it may arrive twice.</summary>
    private const ulong FastestFinger = 50_000_000;
    /// <summary>Who touches nothing for half an hour has left the game open and gone.</summary>
    private const ulong LongestThought = 30 * 60 * 1_000_000_000UL;

    private int _held;      // one bit per button that went down on the screen and is still down
    private (SDLButton Button, ulong Time) _lastPress;

    /// <summary>The window was resized or uncovered: what it shows is no longer right.</summary>
    public event Action? PictureLost;
    public event Action<bool>? FocusChanged;
    /// <summary>The machine's theme or language is another one now.</summary>
    public event Action? SystemChanged;
    /// <summary>The player closed the window, or the system wants the game to end.</summary>
    public event Action? CloseAsked;

    public void Poll(IInputSink sink)
    {
        if (IsCutOff)
        {
            CloseAsked?.Invoke();       // who asks a desktop that has gone for events may never hear back
            return;
        }
        SDL_Event happened;
        while (TryRead(&happened)) Take(happened, sink);
        ComeBackOntoMonitor();
        _heldElsewhere = _heldElsewhere && IsEscapeDown;

        var isWatched = KeepAwake && (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0 && SDL_GetTicksNS() - _lastPress.Time < LongestThought;
        if (isWatched) SDL_DisableScreenSaver(); else SDL_EnableScreenSaver();      // both do nothing the second time
    }

    /// <summary>False also while the sound is taken down. What has happened then comes in the next frame.</summary>
    private static bool TryRead(SDL_Event* happened)
    {
        if (!SoundServer.Events.TryEnter()) return false;
        try { return SDL_PollEvent(happened); }
        finally { SoundServer.Events.Exit(); }
    }

    private void Take(in SDL_Event happened, IInputSink sink)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var to = _view.ToScreen(happened.motion.x, happened.motion.y);
                if (_held != 0 || _view.OnScreen(to)) sink.Move(to);
                else sink.Leave();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                if (_held == 0) sink.Leave();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                TakeButton(happened.button, sink);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var over = _view.ToScreen(happened.wheel.mouse_x, happened.wheel.mouse_y);
                if (_view.OnScreen(over)) sink.Wheel(over, new(happened.wheel.x, happened.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                TakeKey(happened.key, sink);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                if (happened.text.GetText() is { Length: > 0 } text) sink.Type(text);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_RESIZED:
                Resized();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED:
                Resized();
                if (_screen.Profile.Turns && IsPlaced) LimitSize();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED or SDL_EventType.SDL_EVENT_WINDOW_RESTORED
                or SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                KeepShape(!IsFull);
                PictureLost?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_DISPLAY_REMOVED or SDL_EventType.SDL_EVENT_DISPLAY_CURRENT_MODE_CHANGED or SDL_EventType.SDL_EVENT_DISPLAY_MOVED:
                _shaken = SDL_GetTicksNS();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                PictureLost?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                _heldElsewhere = IsEscapeDown;
                RenewFrame();
                FocusChanged?.Invoke(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                if (_held != 0) sink.Leave();       // the release may go to another window
                _held = 0;
                RenewFrame();
                FocusChanged?.Invoke(false);
                break;
            case SDL_EventType.SDL_EVENT_SYSTEM_THEME_CHANGED or SDL_EventType.SDL_EVENT_LOCALE_CHANGED:
                SystemChanged?.Invoke();
                break;
            case SDL_EventType.SDL_EVENT_QUIT:
                CloseAsked?.Invoke();
                break;
        }
    }

    /// <summary>
    /// Some Wayland desktops leave the title bar to the program, and it looks otherwise in a window that is not in use. What it looks like is shown
    /// together with the next picture; until then there may be none.
    /// </summary>
    private void RenewFrame()
    {
        if (IsWayland) PictureLost?.Invoke();
    }

    private void TakeButton(in SDL_MouseButtonEvent happened, IInputSink sink)
    {
        if (happened.down)
        {
            if (happened.Button == _lastPress.Button && happened.timestamp - _lastPress.Time < FastestFinger) return;
            _lastPress = (happened.Button, happened.timestamp);
        }
        if (happened.Button == SDLButton.SDL_BUTTON_X1 && happened.down) sink.Back();
        PointerButton? known = happened.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => PointerButton.Left,
            SDLButton.SDL_BUTTON_MIDDLE => PointerButton.Middle,
            SDLButton.SDL_BUTTON_RIGHT => PointerButton.Right,
            _ => null,
        };
        if (known is not { } button) return;

        // A press beside the screen does nothing; a release there ends what began on the screen.
        var at = _view.ToScreen(happened.x, happened.y);
        var bit = 1 << (int)button;
        if (happened.down && _view.OnScreen(at))
        {
            _held |= bit;
            sink.Press(at, button);
        }
        else if (!happened.down && (_held & bit) != 0)
        {
            _held &= ~bit;
            sink.Release(at, button);
            if (happened.which == SDL_TOUCH_MOUSEID) sink.Leave();      // a lifted finger hovers over nothing
        }
    }
}
