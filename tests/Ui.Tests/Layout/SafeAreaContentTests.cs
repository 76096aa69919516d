/*
 * Checks the layout of the "gallery/safe-areas" screen on a phone with insets. A copy is placed
 * under "Windows" and gets two frames to settle, then its boxes are measured against the height of
 * that parent.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests;

public sealed class SafeAreaContentTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start(DeviceProfile.Phone.WithInsets("10 44 0 34"));

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Content_avoids_the_notch_and_the_system_bar_and_boxes_between_them_follow()
    {
        var screen = _run.World.Assets.Load<Node>("gallery/safe-areas").Copy(_run.Find<Node>("Windows"));
        _run.Frames(2);
        var height = _run.Find<Box>("Windows").Size.Y;
        var (content, top, bottom) = (Part("Content"), Part("Top"), Part("Bottom"));
        Assert.Equal((44, 16, height - 60), (top.Size.Y, bottom.Size.Y, content.Size.Y), Close);
        // Heights are measured upwards from the centre, so the lower edge of the content lies 16
        // above -height / 2.
        Assert.Equal(16 - height / 2, content.Position.Y + content.Rect.Bottom, 0.5f);
        Assert.Equal(height / 4 + 16, Part("Quarter").Offset.Y, 0.5f);
        // The middle between the edges -height / 2 + 16 and height / 2 - 44 is (16 - 44) / 2 =
        // -14.
        Assert.Equal((16 - 44) / 2f, Part("Middle").Position.Y, 0.5f);

        Box Part(string name) => (Box)screen.Find(name)!;
        static bool Close((float, float, float) a, (float, float, float) b) =>
            // Values are rounded to whole pixels.
            MathF.Abs(a.Item1 - b.Item1)
                + MathF.Abs(a.Item2 - b.Item2)
                + MathF.Abs(a.Item3 - b.Item3)
            < 1;
    }
}
