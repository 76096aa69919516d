using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Surface on which the pictures of a window are drawn: the graphics card, or memory if there is none.
/// </summary>
internal interface IWindowSurface : IDisposable
{
    GRContext? Gpu { get; }

    /// <summary>
    /// Whether <see cref="Present"/> waits for the display, so that no other code has to limit the frame rate.
    /// </summary>
    bool HasVSync { get; }

    /// <summary>
    /// Returns a canvas with the size of the window. Without a graphics card it still holds the last picture, otherwise
    /// its content is undefined.
    /// </summary>
    SKCanvas GetCanvas(SKSizeI size);

    /// <summary>
    /// Shows the picture. Returns false if the graphics card was reset or its driver replaced, and this surface can no
    /// longer be used.
    /// </summary>
    /// <param name="part">Part of the window that has changed. A graphics card always shows the whole window.</param>
    bool Present(SKRectI part);
}
