/*
 * Checks what DefaultBannerAnimation does when one call interrupts another. The test starts
 * animations, stops at moments in between, and reads the scale, the group and the list of
 * callbacks.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class DefaultBannerAnimationTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_banner_finishes_its_animation_before_the_next_one_starts()
    {
        var banner = _run.World.Assets.Load<Node>("widgets/banner").Copy();
        var group = banner.Get<Group>()!;
        banner.Active = false;
        List<string> calls = [];
        var animation = new DefaultBannerAnimation(banner, null);
        animation.Show(animated: true, () => calls.Add("shown"));
        _run.Seconds(0.2);
        // The banner grows beyond its full size on the way, and takes no touches until it has
        // settled.
        Assert.InRange(banner.Scale.X, 1.1f, 1.3f);
        Assert.False(group.TakesTouches);
        animation.Hide(animated: true, () => calls.Add("hidden"));
        // Hide completes the running show at once, so "shown" is reported within this call, while
        // "hidden" waits for its own animation.
        Assert.Equal(["shown"], calls);
        _run.Seconds(1);
        Assert.Equal(["shown", "hidden"], calls);
        Assert.False(banner.Active);

        animation.Show(animated: true, () => calls.Add("shown again"));
        _run.Seconds(0.2);
        animation.Hide(animated: false, null);
        _run.Seconds(1);
        Assert.False(banner.Active); // the interrupted show animation does not make it visible again
        animation.Show(animated: false, null);
        // Without animation the end values are there as soon as Show returns, with no frame in
        // between.
        Assert.Equal((1, 1, true), (banner.Scale.X, group.Opacity, group.TakesTouches));
    }
}
