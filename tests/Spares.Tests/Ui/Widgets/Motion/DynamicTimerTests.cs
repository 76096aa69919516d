/*
 * Runs a copy of a clock template and checks, at fixed times, the angle of its hand and the
 * opacity of a visual that fades.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class DynamicTimerTests : IDisposable
{
    private readonly TestRun _run = WindowsRun.Start("templates/spares/catalogue");

    public void Dispose() => _run.Dispose();

    [Fact]
    public void The_hand_of_a_clock_turns_and_a_faded_visual_disappears()
    {
        var clock = _run.World.Assets.Load<DynamicTimer>("spares/clock").Copy();
        var fading = clock.Node.Find("Fading")!.Get<Image>()!;
        _run.Seconds(1.02);
        Assert.Equal(-90, clock.Node.Find("Hand")!.Turn, 0.1f);
        _run.Seconds(3);
        // The hand may have counted a full turn as -360 degrees. The remainder makes this equal to
        // 0.
        Assert.Equal(0, MathF.IEEERemainder(clock.Node.Find("Hand")!.Turn, 360), 0.1f);
        Assert.Equal(1, fading.Color.A);
        _run.Seconds(2);
        Assert.Equal(0, fading.Color.A);
        // Switching the node off and on restarts the clock, which makes the visual opaque again.
        clock.Node.Active = false;
        clock.Node.Active = true;
        Assert.Equal(1, fading.Color.A);
    }
}
