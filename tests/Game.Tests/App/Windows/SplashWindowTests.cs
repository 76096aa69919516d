using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class SplashWindowTests
{
    /// <summary>In one case only the first frames take long, in the other all frames.</summary>
    [Theory]
    [InlineData(8, 0.25f)]
    [InlineData(int.MaxValue, 1)]
    public void The_logo_fades_in_smoothly_during_long_frames(int longFrames, float largestStep)
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Shown<SplashWindowView>());
        var logo = run.Find<Group>("Splash/Logo");
        var (seen, frames) = (logo.Opacity, 0);
        for (; run.Scene == "Bootstrap"; frames++)
        {
            var before = logo.Opacity;
            // Every fourth frame is short, although the slow start is not over.
            run.World.Clock.SetFixedStep(frames < longFrames && frames % 4 > 0 ? 0.3 : TestRun.FrameSeconds);
            run.Frames(1);
            Assert.InRange(logo.Opacity - before, -1, largestStep);
            seen = MathF.Max(seen, logo.Opacity);
        }
        Assert.InRange(seen, 0.9f, 1);
        Assert.InRange(frames, 0, 80);
    }
}
