/*
 * Takes 24 pictures of a running test world, one before each frame step, and fails as soon as the
 * green values of a picture lie too close together, as they do on a blank screen.
 */
using KivoChess.Engine;
using SkiaSharp;

namespace KivoChess.Kit;

/// <summary>Checks every frame between two screens.</summary>
public static class Watching
{
    private const int Frames = 24;
    private const int LeastContrast = 60;

    /// <summary>Fails at the first frame that shows nothing.</summary>
    public static void SeeNoEmptyScreen(this TestRun run, string way)
    {
        for (var frame = 0; frame < Frames; frame++)
        {
            using var seen = run.World.Renderer.TakePicture(75, 133);
            using var pixels = SKBitmap.Decode(seen.ToPng());
            var shades = pixels.Pixels.Select(static pixel => pixel.Green).ToList();
            // A spread of exactly 60 still fails.
            Assert.True(shades.Max() - shades.Min() > LeastContrast, $"{way}: empty {frame} frames later");
            run.Frames(1);
        }
    }
}
