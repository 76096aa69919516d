/*
 * Checks that a MovingObject starts 300 above its node's offset (20 + 300 = 320) and has slid back
 * to it by 1.5 s, even while the world's clock stands still.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class MovingObjectTests : IDisposable
{
    private readonly TestRun _run = WindowsRun.Start("templates/spares/catalogue");

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_moving_object_slides_down_in_real_time()
    {
        _run.World.Clock.Speed = 0;
        var box = new Box("Card") { Offset = new(10, 20) };
        box.Add<MovingObject>();
        _run.Seconds(0.25);
        Assert.Equal(new(10, 320), box.Offset);
        _run.Seconds(0.5);
        Assert.InRange(box.Offset.Y, 21, 319);
        _run.Seconds(0.75);
        Assert.Equal(new(10, 20), box.Offset);
    }
}
