using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Position of the device's screen in the window: centred, and as large as possible without changing its proportions.
/// </summary>
/// <param name="Window">Size of the whole window in monitor pixels.</param>
/// <param name="Area">Part of the window that shows the screen.</param>
/// <param name="Density">Monitor pixels for each unit of the system's pointer positions.</param>
internal readonly record struct Viewport(SKSizeI Window, SKRectI Area, float Density, Vector2 Screen)
{
    /// <summary>Widest margin that rounding alone can cause, in monitor pixels.</summary>
    private const int Rounding = 3;

    /// <param name="fills">
    /// Whether the screen has the window's shape. It is then stretched over the last pixels that rounding would leave
    /// empty.
    /// </param>
    public static Viewport Fit(SKSizeI window, float density, Vector2 screen, bool fills = false)
    {
        var zoom = Math.Min(window.Width / screen.X, window.Height / screen.Y);
        var width = Math.Max(1, (int)MathF.Round(screen.X * zoom));
        var height = Math.Max(1, (int)MathF.Round(screen.Y * zoom));
        if (fills && window.Width - width <= Rounding && window.Height - height <= Rounding)
        {
            width = window.Width;
            height = window.Height;
        }
        return new(
            window,
            SKRectI.Create((window.Width - width) / 2, (window.Height - height) / 2, width, height),
            density,
            screen
        );
    }

    public Vector2 ToScreen(float x, float y) =>
        new Vector2(x * Density - Area.Left, Area.Bottom - y * Density) * Screen / new Vector2(Area.Width, Area.Height);

    public bool IsOnScreen(Vector2 at) => new Rect(0, 0, Screen.X, Screen.Y).Contains(at);
}
