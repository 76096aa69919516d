using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>Where a window shows the device's screen: in the middle, as large as it goes, in the screen's own proportions.</summary>
/// <param name="Window">The whole window in device pixels.</param>
/// <param name="Area">The part that shows the screen.</param>
/// <param name="Density">Device pixels per step of the system's pointer positions.</param>
internal readonly record struct Viewport(SKSizeI Window, SKRectI Area, float Density, Vector2 Screen)
{
    public static Viewport Fit(SKSizeI window, float density, Vector2 screen)
    {
        var zoom = Math.Min(window.Width / screen.X, window.Height / screen.Y);
        var width = Math.Max(1, (int)MathF.Round(screen.X * zoom));
        var height = Math.Max(1, (int)MathF.Round(screen.Y * zoom));
        return new(window, SKRectI.Create((window.Width - width) / 2, (window.Height - height) / 2, width, height), density, screen);
    }

    public Vector2 ToScreen(float x, float y) =>
        new Vector2(x * Density - Area.Left, Area.Bottom - y * Density) * Screen / new Vector2(Area.Width, Area.Height);

    public bool OnScreen(Vector2 at) => new Rect(0, 0, Screen.X, Screen.Y).Contains(at);
}
