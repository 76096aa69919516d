using System.Numerics;
using static SDL.SDL3;

namespace KivoChess.Engine;

public sealed unsafe partial class Window
{
    /// <summary>
    /// Sets the size of the window in monitor pixels, as if the player had pulled at its edge. The minimum size still
    /// applies.
    /// </summary>
    internal void Resize(Vector2 pixels)
    {
        var density = SDL_GetWindowPixelDensity(_window) is > 0 and var reported ? reported : 1;
        SDL_SetWindowSize(_window, (int)MathF.Round(pixels.X / density), (int)MathF.Round(pixels.Y / density));
        OnResized();
    }
}
