/*
 * Checks a pair of images that share one tint: when the first fades to some alpha, the second
 * fades to the opposite one.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class MultiGraphicsButtonTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Of_a_pair_of_graphics_one_is_visible_when_the_other_is_not()
    {
        var parts = _run.World.Assets.Load<MultiGraphicsButton>("gallery/pair").Copy();
        var (shown, hidden) = (parts.Node.Find("Shown")!.Get<Image>()!, parts.Node.Find("Hidden")!.Get<Image>()!);
        // The second value is 1 - alpha, except near the end: 0.995 gives exactly 0 and not 0.005.
        foreach (var (alpha, flipped) in ((float, float)[])[(0, 1), (0.995f, 0), (0.5f, 0.5f)])
        {
            parts.CrossFadeTint(Color.White.WithAlpha(alpha), seconds: 0.1f);
            _run.Seconds(0.2);
            Assert.Equal((alpha, flipped), (shown.Tint.A, hidden.Tint.A));
        }
        // The fade must still reach the remaining image after its partner is destroyed, and with 0
        // seconds it does so at once.
        hidden.Node.Destroy();
        parts.CrossFadeTint(Color.White, seconds: 0);
        Assert.Equal(1, shown.Tint.A);
    }
}
