/*
 * Checks the speed and direction of a rotating icon, and that showing it again starts it from
 * zero.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class LoaderRotationAnimationTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_loading_icon_rotates_clockwise_and_restarts_whenever_it_is_shown()
    {
        var arc = new Box("Arc", _run.World.Root);
        arc.Add<LoaderRotationAnimation>();
        _run.Seconds(0.3 + 1 / 60.0);
        Assert.Equal(-90, arc.Turn, 0.1f);
        _run.Seconds(1.2);
        // The further 1.2 seconds are four times 0.3, a full turn, so -450 is reduced to -90.
        Assert.Equal(-90, MathF.IEEERemainder(arc.Turn, 360), 0.1f);
        arc.Active = false;
        arc.Active = true;
        Assert.Equal(0, arc.Turn);
    }
}
