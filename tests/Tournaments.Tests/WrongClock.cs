namespace KivoChess.Tournaments.Tests;

/// <summary>The clock is wrong for a while, and right again.</summary>
public sealed class WrongClock
{
    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    [InlineData(31)]
    [InlineData(-31)]
    [InlineData(365)]
    [InlineData(-365)]
    public void The_tournament_goes_on_with_all_its_points(int days)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        var now = run.World.Clock.Local;
        for (var i = 0; i < 3; i++) player.Play(150);
        run.Back();
        run.Seconds(1);
        player.Play(200);
        player.Play(200);
        run.World.Clock.Local = now.AddDays(days);
        player.Restart();
        player.Play(200);
        run.World.Clock.Local = now.AddHours(1);
        player.Restart();
        player.Play(200);
        Assert.Equal("cup-116", CupPlayer.Tournament?.Id);
        // What was played tomorrow counts from tomorrow on.
        run.World.Clock.Local = now.AddDays(2);
        player.Play(0);
        Assert.Equal(Math.Abs(days) == 1 ? 800 : 600, CupPlayer.Tournament!.TotalScore);
    }
}
