using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>What a window's pictures are drawn on: the graphics card, or plain memory where there is none.</summary>
internal interface IWindowSurface : IDisposable
{
    GRContext? Gpu { get; }
    /// <summary>Whether <see cref="Present"/> waits for the display, so that nobody else has to slow the game down.</summary>
    bool WaitsForDisplay { get; }
    /// <summary>A canvas as large as the window. Without a graphics card it still holds the last picture, otherwise its content is undefined.</summary>
    SKCanvas GetCanvas(SKSizeI size);
    /// <summary>False once the graphics card was reset or its driver replaced: this paper shows nothing any more.</summary>
    /// <param name="part">The part of the window that has changed. A graphics card always shows all of it.</param>
    bool Present(SKRectI part);
}
