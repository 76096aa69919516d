using SkiaSharp;

namespace KivoChess.Engine;

public sealed partial class TestRun
{
    /// <summary>
    /// Fails if the window differs from a completely new picture of the same moment. Without a graphics card only
    /// changed parts are drawn, so a visual that draws outside its <see cref="Visual.DrawnBounds"/> leaves old pixels
    /// behind. Needs <see cref="DrawsEveryFrame"/>.
    /// </summary>
    public void CompareWindowWithRedraw()
    {
        using var shown = DrawWindow();
        World.Renderer.RedrawAll();
        using var wanted = DrawWindow();
        if (shown.GetPixelSpan().SequenceEqual(wanted.GetPixelSpan()))
            return;
        using var marked = ReferencePictures.Compare(wanted, shown, out var count);
        if (count == 0)
            return;
        using var picture = new Picture(SKImage.FromBitmap(marked));
        throw CreateFailure(
            $"{count} pixels of the window are wrong: {ReferencePictures.Save($"{_test}.window", picture)}"
        );
    }

    /// <summary>
    /// Draws until the picture no longer changes, because a stretched image gets its exact size only in the next
    /// picture.
    /// </summary>
    private SKBitmap DrawWindow()
    {
        while (World.Renderer.DrawIfChanged()) { }
        using var image = World.Window.Snapshot();
        return SKBitmap.FromImage(image);
    }
}
