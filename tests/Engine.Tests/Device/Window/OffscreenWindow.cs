using System.Numerics;
using SDL;
using static SDL.SDL3;

namespace KivoChess.Engine.Tests.Device;

/// <summary>Opens windows that are not on the monitor, and does what the player and the system do with them.</summary>
internal static unsafe class OffscreenWindow
{
    public static Window Open(Screen screen, bool gpu = true)
    {
        var window = new Window(screen, new("test", Offscreen: true, Zoom: 0.5f, Gpu: gpu));
        window.Poll(new InputNotes());
        return window;
    }

    public static void Resize(Window window, int width, int height)
    {
        using var windows = SDL_GetWindows();
        SDL_SetWindowAspectRatio(windows![0], 0, 0); // allows any shape, as the system does when it maximises a window
        SDL_SetWindowSize(windows[0], width, height);
        window.Poll(new InputNotes());
    }

    /// <summary>Simulates an event of the system.</summary>
    public static void Push(SDL_Event happened) => SDL_PushEvent(&happened);
}

/// <summary>Writes down all input that a window passes on.</summary>
internal sealed class InputNotes : List<string>, IInputSink
{
    public void Move(Vector2 at) => Add($"move {at.X:0} {at.Y:0}");

    public void Press(Vector2 at, PointerButton button) => Add($"press {at.X:0} {at.Y:0} {button}");

    public void Release(Vector2 at, PointerButton button) => Add($"release {at.X:0} {at.Y:0} {button}");

    public void Wheel(Vector2 at, Vector2 steps) => Add($"wheel {steps.Y:0}");

    public void Back() => Add("back");

    public void Press(Key key, Modifiers held) => Add($"key {key}{(held == 0 ? "" : $" with {held}")}");

    public void Type(string text) => Add($"type {text}");

    public void Leave() => Add("leave");
}
