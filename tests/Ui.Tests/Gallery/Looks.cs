/*
 * Takes a picture of the gallery after half a second, without comparing it.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

public sealed class Looks
{
    [Fact]
    public void Look()
    {
        using var run = GalleryRun.Start();
        run.Seconds(0.5);
        run.Picture("gallery");
    }
}
