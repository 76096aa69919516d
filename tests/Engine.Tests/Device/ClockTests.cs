namespace KivoChess.Engine.Tests.Device;

public class ClockTests
{
    [Fact]
    public void The_speed_changes_only_game_time_and_the_time_of_a_frame_is_limited()
    {
        var clock = new Clock();
        clock.SetFixedStep(0.1);
        clock.Advance();
        clock.Speed = 0.5f;
        clock.Advance();
        Assert.Equal((0.15, 0.2, 2), (Math.Round(clock.Now, 5), Math.Round(clock.RealNow, 5), clock.Frame));

        clock.Speed = 1;
        clock.SetFixedStep(10);
        clock.Advance();
        Assert.Equal((1 / 3f, 1 / 3f), (clock.Delta, clock.RealDelta));
        Assert.Equal(10.2, clock.RealNow, 5);

        clock.SetFixedStep(0);
        clock.Advance();
        Assert.True(clock.RealDelta > 0);
    }

    [Fact]
    public void A_date_that_was_set_continues_from_there_in_the_clocks_time_zone()
    {
        var clock = new Clock { Zone = TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(9), "far", "far") };
        clock.SetFixedStep(60);
        clock.Local = new(2026, 3, 19, 23, 59, 30);
        Assert.Equal(new DateTime(2026, 3, 19, 14, 59, 30), clock.Utc);
        clock.Advance();
        Assert.Equal(new DateTime(2026, 3, 20, 0, 0, 30), clock.Local);
    }
}
