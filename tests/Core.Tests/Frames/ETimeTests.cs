/*
 * Sets the clock to 23:00 UTC in a zone nine hours ahead, so local time must roll over to 08:00
 * the next day.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Frames;

public sealed class ETimeTests : WorldTest
{
    [Fact]
    public void The_game_uses_the_time_and_time_zone_that_were_set()
    {
        World.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("far", TimeSpan.FromHours(9), "far", "far");
        World.Clock.Utc = new(2026, 3, 19, 23, 0, 0);
        Assert.Equal((new(2026, 3, 19, 23, 0, 0), new(2026, 3, 20, 8, 0, 0)), (ETime.UtcNow, ETime.Now));
    }
}
