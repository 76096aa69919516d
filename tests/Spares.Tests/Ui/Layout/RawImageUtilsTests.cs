/*
 * Checks that a component draws a node into a picture for a limited time, hides both the image and
 * the node afterwards, and leaves the picture of the template alive.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class RawImageUtilsTests : IDisposable
{
    private readonly TestRun _run = WindowsRun.Start("templates/spares/catalogue");

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_still_picture_shows_a_node_that_is_hidden_again_afterwards()
    {
        var still = _run.World.Assets.Load<RawImageUtils>("spares/still").Copy();
        var (image, scene) = (still.Node.Find("Still")!.Get<Image>()!, still.Node.Find("Scene")!);
        var shared = image.Picture!;
        still.RenderForSeconds(0.5f, isRealTime: true);
        Assert.Equal(new Vector2(40, 20), image.Picture!.Size);
        Assert.True(Brightness(image.Picture, new(0.5f)) < 20 && image.Node.Active && scene.Active);
        // Longer than the 0.5 seconds of drawing, so it must have ended by now.
        _run.Seconds(0.6);
        Assert.False(image.Node.Active || scene.Active);
        still.RenderOneFrame();
        Assert.True(shared.Alive);
    }

    private static int Brightness(Picture picture, Vector2 at)
    {
        using var bitmap = SkiaSharp.SKBitmap.Decode(picture.ToPng());
        // Positions run from 0 to 1 with Y pointing up, while bitmap rows count from the top. In a
        // picture of 40 by 20 the centre (0.5, 0.5) gives pixel (19, 9).
        return bitmap.GetPixel((int)(at.X * 39), (int)((1 - at.Y) * 19)).Red;
    }
}
