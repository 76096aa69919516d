using System.Runtime.CompilerServices;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.Tournaments.Tests;

public sealed class TournamentsBannerTests
{
    /// <summary>Closed menus must be released even if the window never loses the focus.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Closed_menus_are_released_from_memory(bool hasTournament)
    {
        using var player = new CupPlayer(online: hasTournament);
        List<WeakReference> menus = [];
        for (var i = 0; i < 6; i++)
            LeaveMenu(player.Run, menus);
        GC.Collect();
        Assert.InRange(menus.Count(static menu => menu.IsAlive), 0, 2);
    }

    [Fact]
    public void The_countdown_on_the_banner_has_a_constant_width()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        run.Restart();
        run.Until(() => run.World.First<TournamentsBannerView>() is { Node.ActiveInTree: true });
        var clock = run.Find<Box>("TournamentBanner/Time");
        var width = clock.Size.X;
        run.Seconds(2);
        Assert.Equal(clock.Size.X, width);
    }

    [Fact]
    public void The_countdown_on_the_banner_uses_the_time_of_the_service()
    {
        using var player = new CupPlayer();
        var time = player.Run.Find<Label>("TournamentBanner/Time/Text");
        var before = time.Text;
        CupPlayer.Controller.TimeStampController.UpdateTimeStamp(Optimize.Now + 86_400);
        Assert.NotEqual(before, time.Text);
    }

    /// <summary>
    /// Starts and leaves a match, which creates a new menu. This is a separate method, so that the test itself keeps no
    /// reference to the old menu.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void LeaveMenu(TestRun run, List<WeakReference> menus)
    {
        menus.Add(new(run.World.First<MainMenuWindowView>()));
        var player = new MatchPlayer(run);
        player.StartFrom(DailyPlayer.MateInOne);
        player.Leave();
        run.Seconds(1);
    }
}
