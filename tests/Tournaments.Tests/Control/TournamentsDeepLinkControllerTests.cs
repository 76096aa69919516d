/*
 * Follows links to the tournament from three starting points: before the resources are loaded,
 * with a server whose answer leads to an error popup, and with everything available. The tests
 * pass a link to DeepLinkHelper, let frames run, and then look at the open screens or count the
 * requests. The last test covers the parser alone and needs no running game.
 */
using KivoChess.Content;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

public sealed class TournamentsDeepLinkControllerTests
{
    [Fact]
    public void A_link_to_a_tournament_waits_for_its_screens()
    {
        using var player = new CupPlayer(online: false);
        var run = player.Run;
        player.StartService();
        // The start without a service has failed, so the clock moves on until the retry is due.
        run.World.Clock.Local = run.World.Clock.Local.AddMinutes(6);
        run.MaxWait = TimeSpan.Zero;
        var isFollowed = false;
        for (var i = 0; i < 900; i++)
        {
            run.Frames(1);
            Thread.Sleep(4);
            // The link is sent once, in the short time when the tournament is known but its bundle
            // is not loaded yet. The loop then goes on, so that the waiting link can open its
            // screen.
            if (
                isFollowed
                || CupPlayer.Tournament is null
                || CupPlayer.Controller.EventController.ResourcesLoader.CurrentBundleData is not null
            )
                continue;
            DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://tournaments");
            isFollowed = true;
        }
        Assert.True(isFollowed);
        Assert.False(run.Shown<KivoPopupView>());
        Assert.True(
            run.Shown<TournamentsCalibrationScreenController>() || run.Shown<TournamentsLeaderboardsScreenController>()
        );
    }

    [Fact]
    public void One_link_sends_one_request_if_the_screens_cannot_be_loaded()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.FinishRound(150);
        player.StopService();
        // Listens on the port of the service's own address, which is why StopService comes first.
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: """{"tournament":{"uuid":"cup-116","games_left":0}}"""u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\nX-Kivo-State: cup-116\r\n"
            ),
        };
        CupPlayer.Controller.EventController.ResourcesLoader.ClearAllData();
        Assert.True(DeepLinkHelper.ProcessDeepLink("zuridozodududadoveza://tournaments"));
        run.Until(() => run.Shown<KivoPopupView>());
        // Gives a second request the time to arrive before the requests are counted.
        run.Seconds(1);
        Assert.Equal(1, server.Count("/tournaments/2.0"));
    }

    [Fact]
    public void A_link_opens_the_trial_or_the_leaderboard_once()
    {
        const string Link = "zuridozodududadoveza://tournaments";
        using var player = new CupPlayer();
        var run = player.Run;
        Assert.True(DeepLinkHelper.ProcessDeepLink(Link));
        run.Seconds(1);
        Assert.True(run.Shown<TournamentsCalibrationScreenController>());
        for (var i = 0; i < 2; i++) // closes the tutorial and the screen of the trial games
        {
            run.Back();
            run.Seconds(1);
        }
        player.JoinLeaderboard();
        // The link is followed twice, but a single Back must lead to the menu, so the second link
        // may not put another screen on top.
        for (var i = 0; i < 2; i++)
        {
            Assert.True(DeepLinkHelper.ProcessDeepLink(Link));
            run.Seconds(1);
        }
        Assert.True(run.Shown<TournamentsLeaderboardsScreenController>());
        run.Back();
        run.Seconds(1);
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    /// <summary>
    /// In the first row the names become lower case, "a" without a value becomes "a=", "=b" is
    /// dropped because it has no name, and "c=" stays. The last three rows fail by a name that is
    /// not in the list, by the scheme, and by the lack of a scheme.
    /// </summary>
    [Theory]
    [InlineData("KivoChess://TOURNAMENTS?Id=5&a&=b&c=", "kivochess://tournaments?id=5&a=&c=")]
    [InlineData("kivochess://universal", "kivochess://universal")]
    [InlineData("kivochess://awards", null)]
    [InlineData("https://tournaments", null)]
    [InlineData("tournaments", null)]
    public void Only_links_to_tournaments_are_read(string text, string? link) =>
        Assert.Equal(link, BaseDeepLink.ParseDeepLink(text, ["tournaments", "universal"])?.ToString());
}
