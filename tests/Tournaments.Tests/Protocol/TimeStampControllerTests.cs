/*
 * Checks two time values that the tournaments rely on: the delay until the next request, read
 * after a round in the running game, and the offset of the time zone, read from a bare World.
 */
using KivoChess.Content;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

public sealed class TimeStampControllerTests
{
    /// <summary>
    /// The server's clock is 400 days behind or ahead, and both rows must end with the same delay.
    /// </summary>
    [Theory]
    [InlineData(-400)]
    [InlineData(400)]
    public void Without_a_time_from_the_service_the_next_request_comes_after_six_hours(int days)
    {
        using var player = new CupPlayer();
        // Frees the port, which the test's own server then uses.
        player.StopService();
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: "{}"u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now + days * 86_400L}\r\n"
            ),
        };
        player.FinishRound(100);
        // Exactly 21,600 seconds, without the spread that is allowed after failures.
        Assert.Equal(6 * 3600, CupPlayer.Controller.TimeStampController.GetNextRequestDelay);
    }

    /// <summary>Uses a real clock instead of the test's clock.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(-5)]
    public void The_offset_of_the_time_zone_is_exact(int hours)
    {
        using var world = new World(new() { Window = new("test", Offscreen: true) });
        world.Clock.Zone = TimeZoneInfo.CreateCustomTimeZone("here", TimeSpan.FromHours(hours), "here", "here");
        Assert.Equal(hours, Optimize.GetTimeZoneOffset.TotalHours);
    }
}
