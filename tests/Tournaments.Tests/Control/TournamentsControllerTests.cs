using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.Tournaments.Tests;

/// <summary>Interruptions, failed requests and wrong moments in tournaments.</summary>
public sealed class TournamentsControllerTests
{
    private static readonly DateTime _afterTheEnd = new(2026, 3, 22, 20, 0, 10);

    [Fact]
    public void The_tournament_ends_while_its_leaderboard_is_open_above_a_result()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        JoinLeaderboard(player);
        run.Tap("Sheet/Daily");
        player.WinDailyChallenge();
        run.Seconds(5);
        run.Tap("SeeAll");
        run.Seconds(2);
        run.Back();
        run.Seconds(2);
        Assert.True(run.Shown<TournamentsWidgetController>());
        run.Tap("SeeAll");
        run.Seconds(2);
        run.World.Clock.Local = _afterTheEnd;
        run.Until(() =>
            run.Shown<TournamentsNextTimePopUpVc>()
            || run.Shown<TournamentsFinishedWithAward>()
            || run.Shown<TournamentsFinishedWithAwards>()
        );
        run.Seconds(1);
        run.ComparePicture("ended-over-result");
        run.Back();
        run.Seconds(2);
        Assert.False(run.Shown<TournamentsLeaderboardsModalScreenController>());
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
        ReturnToMenu(run);
    }

    [Fact]
    public void The_tournament_ends_while_its_leaderboard_is_open()
    {
        using var player = new CupPlayer(now: "2026-03-22 08:00");
        var run = player.Run;
        JoinLeaderboard(player);
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back(); // closes the tutorial
        run.Seconds(1);
        run.World.Clock.Local = _afterTheEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        // Responses of the service also update the time while the tournament ends.
        for (var i = 0; i < 8; i++)
        {
            CupPlayer.Controller.TimeStampController.UpdateTimeStamp(Optimize.Now);
            run.Seconds(0.25);
        }
        run.Until(() =>
            run.Shown<TournamentsNextTimePopUpVc>()
            || run.Shown<TournamentsFinishedWithAward>()
            || run.Shown<TournamentsFinishedWithAwards>()
        );
        // The other players have won points since the leaderboard was opened.
        Assert.Equal(
            CupPlayer.Tournament!.GetPlayerRank(0),
            run.World.All<LeaderboardPlayerEntryView>()
                .First(static row => row.Node.ActiveInTree && row.Entry.Player.IsPlayer)
                .Entry.Place
        );
        run.Seconds(1);
        run.Back();
        run.Seconds(2);
        Assert.False(run.Shown<TournamentsLeaderboardsScreenController>());
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
    }

    [Fact]
    public void If_the_leaderboard_is_closed_as_the_tournament_ends_the_menu_shows_the_result()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        JoinLeaderboard(player);
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back(); // closes the tutorial
        run.Seconds(1);
        run.World.Clock.Local = _afterTheEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        run.Back();
        run.Until(run.Shown<TournamentsNextTimePopUpVc>);
        Assert.False(run.Shown<TournamentsLeaderboardsScreenController>());
    }

    [Fact]
    public void After_the_data_is_removed_the_player_joins_as_a_new_one()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        JoinLeaderboard(player);
        var token = CupPlayer.Controller.Data.AppStateSender.AuthUserInfo.Token;
        run.Tap("Sheet/Tournament");
        run.Seconds(2);
        player.RemoveData();
        run.Seconds(3);
        Assert.True(run.CanTap("Sheet/NewGame"));
        Assert.NotEqual(token, CupPlayer.Controller.Data.AppStateSender.AuthUserInfo.Token);
        Assert.Equal((3, 0), (CupPlayer.Tournament!.CalibrationGamesLeft, CupPlayer.Tournament.TotalScore));
        player.FinishRound(100);
        Assert.Equal(2, CupPlayer.Tournament.CalibrationGamesLeft);
        player.Restart();
        Assert.Equal(2, CupPlayer.Tournament.CalibrationGamesLeft);
    }

    /// <summary>On a tablet the settings are above the menu, which stays open.</summary>
    [Fact]
    public void After_the_data_is_removed_on_a_tablet_the_menu_offers_the_tournament()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        run.Tap("Safe/Settings");
        run.Seconds(1);
        player.RemoveData();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        Assert.True(run.CanTap("Sheet/Tournament"));
    }

    [Fact]
    public void Without_a_network_the_leaderboard_says_so_and_points_are_kept()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        JoinLeaderboard(player);
        var points = CupPlayer.Tournament!.LocalTotalScore;
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        player.StopService();
        run.SetOnline(false);
        player.FinishRound(200);
        Assert.Equal(points + 200, CupPlayer.Tournament.LocalTotalScore);
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.ComparePicture("no-network");
        run.Back();
        run.Seconds(2);
        Assert.False(run.Shown<TournamentsLeaderboardsScreenController>());
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1.5);
        Assert.Equal(points + 200, CupPlayer.Tournament!.LocalTotalScore);
    }

    [Fact]
    public void An_offline_game_after_the_end_does_not_count_for_the_old_tournament()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        JoinLeaderboard(player);
        var points = CupPlayer.Tournament!.LocalTotalScore;
        player.StopService();
        player.Run.World.Clock.Local = _afterTheEnd; // as if the device had slept meanwhile
        player.FinishRound(200);
        Assert.Equal(points, CupPlayer.Tournament.LocalTotalScore);
        Assert.True(
            player.Run.Find<Label>("Finished/Over") is { Node.ActiveInTree: true, Text: "The tournament is over" }
        );
        player.Run.ComparePicture("over");
    }

    [Fact]
    public void The_result_of_a_tournament_opens_once_the_service_is_available()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        JoinLeaderboard(player);
        player.StopService();
        run.World.Clock.Local = _afterTheEnd;
        run.Seconds(2);
        run.Tap("Sheet/Tournament");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        run.ComparePicture("end-unknown");
        run.Tap("Card/Button1");
        run.Seconds(1);
        player.StartService();
        run.Tap("Sheet/Tournament");
        run.Until(() =>
            run.Shown<TournamentsNextTimePopUpVc>()
            || run.Shown<TournamentsFinishedWithAward>()
            || run.Shown<TournamentsFinishedWithAwards>()
        );
        run.Seconds(1);
        run.Back();
        run.Seconds(2);
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
        Assert.True(run.CanTap("Sheet/NewGame"));
    }

    [Fact]
    public void One_tap_sends_one_request_if_the_service_has_no_result_yet()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        JoinLeaderboard(player);
        player.StopService();
        run.World.Clock.Local = _afterTheEnd;
        run.Seconds(2);
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: """{"tournament":{"uuid":"cup-116"}}"""u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\n"
            ),
        };
        run.Tap("Sheet/Tournament");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal(1, server.Count("/tournaments/2.0"));
    }

    [Fact]
    public void A_link_to_a_tournament_waits_for_its_screens()
    {
        using var player = new CupPlayer(online: false);
        var run = player.Run;
        player.StartService();
        run.World.Clock.Local = run.World.Clock.Local.AddMinutes(6);
        run.MaxWait = TimeSpan.Zero;
        var isFollowed = false;
        for (var i = 0; i < 900; i++)
        {
            run.Frames(1);
            Thread.Sleep(4);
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
        run.Seconds(1);
        Assert.Equal(1, server.Count("/tournaments/2.0"));
    }

    [Fact]
    public void One_tap_sends_one_request_if_there_is_no_leaderboard_yet()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.FinishRound(150);
        player.StopService();
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: """{"tournament":{"uuid":"cup-116","games_left":0}}"""u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\nX-Kivo-State: cup-116\r\n"
            ),
        };
        player.FinishRound(150);
        run.Back();
        run.Seconds(1);
        server.Asked.Clear();
        run.Tap("Sheet/Tournament");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal(1, server.Count("/tournaments/2.0"));
    }

    /// <summary>A new day starts a session with the saved tournament, which is not a response of the service.</summary>
    [Fact]
    public void After_the_computer_has_slept_the_first_tap_opens_the_result_of_the_tournament()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:40");
        var run = player.Run;
        JoinLeaderboard(player);
        run.World.Clock.Local = new(2026, 3, 23, 8, 0, 0);
        run.Tap("Sheet/Tournament");
        run.Until(run.Shown<TournamentsNextTimePopUpVc>);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_panel_below_a_result_offers_to_retry_a_failed_request(bool asks)
    {
        using var player = new CupPlayer();
        var run = player.Run;
        StartDailyChallengeOffline(player);
        var (points, place) = (CupPlayer.Tournament!.TotalScore, CupPlayer.Tournament.GetPlayerRank(0));
        player.WinDailyChallenge();
        run.Until(() => run.CanTap("Offline/Retry"));
        run.Tap("Offline/Retry");
        run.Seconds(1);
        Assert.False(run.CanTap("Offline/Retry"));
        run.Until(() => run.CanTap("Offline/Retry"));
        player.StartService();
        if (asks)
            run.Tap("Offline/Retry");
        else
            SkipMinutes(run);
        run.Until(() => CupPlayer.Tournament.TotalScore > points);
        run.Seconds(3);
        Assert.False(run.CanTap("Offline/Retry"));
        run.ComparePicture("asked-again");
        Assert.True(CupPlayer.Tournament.GetPlayerRank(0) < place);
        Assert.Equal(CupPlayer.Tournament.GetPlayerRank(0), GetShownPlace(run));
    }

    /// <summary>
    /// The leaderboard is opened before the player's row moves, and the response arrives after it is closed.
    /// </summary>
    [Fact]
    public void A_result_shows_the_players_place_after_the_leaderboard_was_open()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        StartDailyChallengeOffline(player);
        MatchPlayer.ComeToBoard(run).Move();
        run.Until(() => run.CanTap("SeeAll"));
        run.Tap("SeeAll");
        run.Seconds(2);
        run.Back();
        run.Seconds(2);
        Assert.True(run.Shown<TournamentsWidgetController>());
        player.StartService();
        SkipMinutes(run);
        run.Until(() => !CupPlayer.Tournament!.WaitingForUpdate);
        run.Seconds(3);
        Assert.Equal(CupPlayer.Tournament!.GetPlayerRank(0), GetShownPlace(run));
    }

    /// <summary>
    /// The result behind the leaderboard must not play this animation, because it would not be visible there.
    /// </summary>
    [Fact]
    public void The_leaderboard_animates_a_new_place_that_arrives_while_it_opens()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        StartDailyChallengeOffline(player);
        player.WinDailyChallenge();
        run.Until(() => run.CanTap("Offline/Retry"));
        player.StartService();
        run.Tap("SeeAll");
        run.Until(run.Shown<TournamentsLeaderboardsModalScreenController>);
        run.Until(() =>
            run
                .World.First<TournamentsLeaderboardsModalScreenController>()!
                .Node.AllBelow<LeaderboardView>()
                .Any(static table => table.Animating)
        );
    }

    [Fact]
    public void A_link_opens_one_screen_with_the_trial_or_the_leaderboard()
    {
        const string Link = "zuridozodududadoveza://tournaments";
        using var player = new CupPlayer();
        var run = player.Run;
        Assert.True(DeepLinkHelper.ProcessDeepLink(Link));
        run.Seconds(1);
        Assert.True(run.Shown<TournamentsCalibrationScreenController>());
        for (var i = 0; i < 2; i++) // closes the tutorial and the trial's screen
        {
            run.Back();
            run.Seconds(1);
        }
        JoinLeaderboard(player);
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

    [Fact]
    public void A_tablet_can_be_rotated_on_every_screen()
    {
        using var player = new CupPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        run.Rotate();
        run.Seconds(1);
        run.ComparePicture("turned-menu");
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Rotate();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.Rotate();
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        JoinLeaderboard(player);
        run.Tap("Sheet/Tournament");
        run.Seconds(3);
        run.ComparePicture("turned-table");
        run.Rotate();
        run.Seconds(1);
    }

    [Fact]
    public void A_bundle_that_was_damaged_on_the_device_is_downloaded_again()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        JoinLeaderboard(player);
        run.Restart(() => Assert.True(DamageBundle(run) > 0));
        run.Until(() => run.Scene == "Menu");
        run.Until(() => run.CanTap("Sheet/Tournament"));
    }

    /// <summary>
    /// The screens are downloaded again only after the old ones were loaded. The old ones contain templates that this
    /// version cannot read.
    /// </summary>
    [Fact]
    public void A_medal_is_shown_with_screens_of_an_older_version()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:30");
        var run = player.Run;
        JoinLeaderboard(player);
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        run.World.Clock.Local = _afterTheEnd;
        run.ExpectError(OlderPack.Former);
        run.Restart(() => ReplaceScreensByOlderOnes(run));
        run.Until(() => run.Scene == "Menu");
        run.Until(() => run.Shown<TournamentsFinishedWithAward>() || run.Shown<TournamentsFinishedWithAwards>());
    }

    /// <summary>
    /// The first tournament gives no medal, and its end is not shown any more. The medal of the second one is shown
    /// without its picture.
    /// </summary>
    [Fact]
    public void If_two_tournaments_end_during_one_game_the_menu_shows_the_medal_of_the_second()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:30");
        var run = player.Run;
        JoinLeaderboard(player);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Scene == "Game");
        run.World.Clock.Local = _afterTheEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        run.World.Clock.Local = new(2026, 3, 24, 12, 0, 0);
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        run.World.Clock.Local = _afterTheEnd.AddDays(7);
        player.FinishRound(0);
        player.WinDailyChallenge();
        ReturnToMenu(run);
        run.Until(run.Shown<TournamentsFinishedWithAward>);
        run.Seconds(1);
        run.ComparePicture("medal-of-a-later-week");
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
    }

    [Fact]
    public void A_medal_is_saved_even_if_the_next_tournament_ends_before_it_was_shown()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:30");
        var run = player.Run;
        JoinLeaderboard(player);
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Scene == "Game");
        run.World.Clock.Local = _afterTheEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        run.World.Clock.Local = new(2026, 3, 24, 12, 0, 0);
        for (var i = 0; i < 3; i++)
            player.FinishRound(250);
        run.World.Clock.Local = _afterTheEnd.AddDays(7);
        player.FinishRound(0);
        player.Restart();
        Assert.Contains(ProjectContext.Service<AwardsManager>().DataManager.Data.EventModels, award =>
            award.AwardId / 10 == 200116
        );
    }

    [Fact]
    public void Games_without_a_network_count_once_it_is_available()
    {
        using var player = new CupPlayer(online: false);
        player.FinishRound(100);
        player.FinishRound(100);
        player.Restart();
        player.Run.Until(() => CupPlayer.Tournament is { CalibrationGamesLeft: 1 });
    }

    [Fact]
    public void A_tournament_that_could_not_be_loaded_at_first_is_requested_again()
    {
        using var player = new CupPlayer(online: false);
        player.StartService();
        SkipMinutes(player.Run);
        player.Run.Until(() => CupPlayer.Tournament is { CalibrationGamesLeft: 3 });
    }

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

    /// <summary>Networks with a login page return this page for every request, with the status of a success.</summary>
    [Fact]
    public void A_login_page_of_a_network_does_not_count_as_a_response()
    {
        using var player = new CupPlayer();
        JoinLeaderboard(player);
        var points = CupPlayer.Tournament!.TotalScore;
        player.StopService();
        using (
            new NastyServer(new Uri(ServiceList.Host).Port)
            {
                Otherwise = new(Body: "<html>Who are you?</html>"u8.ToArray(), Headers: "Content-Type: text/html\r\n"),
            }
        )
            player.FinishRound(100);
        player.StartService();
        SkipMinutes(player.Run);
        player.Run.Until(() => CupPlayer.Tournament.TotalScore == points + 100);
    }

    [Fact]
    public void After_an_invalid_response_the_next_request_comes_at_the_time_the_service_has_set()
    {
        using var player = new CupPlayer();
        JoinLeaderboard(player);
        player.Run.ExpectError("The response cannot be read");
        player.StopService();
        using (
            var server = new NastyServer(new Uri(ServiceList.Host).Port)
            {
                Otherwise = new(
                    Body: """{"tournament":"""u8.ToArray(),
                    Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now}\r\nX-Kivo-Update-Time: {Optimize.Now + 60}\r\n"
                ),
            }
        )
        {
            player.FinishRound(100);
            Assert.Equal(1, Asked(server));
            player.Run.Seconds(50);
            Assert.Equal(1, Asked(server));
            player.Run.Seconds(20);
            Assert.Equal(2, Asked(server));
        }
        player.StartService();
        player.Run.Seconds(60);
        Assert.False(CupPlayer.Tournament!.WaitingForUpdate);

        static int Asked(NastyServer server) =>
            server.Asked.Count(static request => request.Contains("/2.0 ", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData(-400)]
    [InlineData(400)]
    public void Without_a_time_from_the_service_the_next_request_comes_after_six_hours(int days)
    {
        using var player = new CupPlayer();
        player.StopService();
        using var server = new NastyServer(new Uri(ServiceList.Host).Port)
        {
            Otherwise = new(
                Body: "{}"u8.ToArray(),
                Headers: $"Content-Type: application/json\r\nX-Kivo-Time: {Optimize.Now + days * 86_400L}\r\n"
            ),
        };
        player.FinishRound(100);
        Assert.Equal(6 * 3600, CupPlayer.Controller.TimeStampController.GetNextRequestDelay);
    }

    [Fact]
    public void Games_saved_by_an_older_version_count_once()
    {
        using var player = new CupPlayer();
        JoinLeaderboard(player);
        player.Run.Seconds(5); // two games must not have the same second, which identifies them
        var (store, points) = (player.Run.World.TextStore, CupPlayer.Tournament!.TotalScore);
        var (token, time) = (CupPlayer.Controller.Data.AppStateSender.AuthUserInfo.Token, Optimize.Now);
        string[] games =
        [
            "null",
            "{}",
            Game("many", $"{time}"),
            Game("-5", $"{time}"),
            Game("7", "0"),
            Game("70", $"{time - 1}"),
            Game("300", $"{time - 2}"),
            $$$"""{"ResultId":4,"Token":"{{{token}}}","Result":{"RequestInfo":{"score":"9"}} }""",
            $$$"""{"ResultId":5,"Token":"who played here before","Result":{"RequestInfo":{"score":"9","time":"{{{time}}}"},"hasServerTimeStamp":true} }""",
        ];
        store.Set(SavedGamesProvider.StoreKey, $$"""{"Results":[{{string.Join(',', games)}}]}""");
        store.Set(TournamentsApiMigration.TournamentKey, """{"id":"cup-of-old"}""");
        foreach (var key in (string[])[TournamentsApiMigration.MigratedKey, "TournamentsSingleRequest"])
            store.Delete(key);
        for (var i = 0; i < 2; i++)
        {
            player.Restart();
            Assert.Equal(
                (points + 370, 0),
                (CupPlayer.Tournament!.TotalScore, CupPlayer.Controller.BackendController.UnconfirmedGameCount)
            );
            Assert.Equal("[]", player.Run.World.TextStore.Get(SavedGamesProvider.StoreKey));
            Assert.False(player.Run.World.TextStore.Has(TournamentsApiMigration.TournamentKey));
        }

        string Game(string score, string time) =>
            $$$"""{"ResultId":{{{score.Length + 20}}},"Token":"{{{token}}}","Result":{"RequestInfo":{"score":"{{{score}}}","time":"{{{time}}}"},"hasServerTimeStamp":true}}""";
    }

    [Fact]
    public void Double_taps_open_and_close_one_screen()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        JoinLeaderboard(player);
        run.TapTwice("Sheet/Tournament");
        run.Seconds(1);
        Assert.True(run.Shown<TournamentsTutorialPopUpVc>());
        run.BackTwice();
        run.Seconds(1);
        if (!run.Shown<TournamentsLeaderboardsScreenController>())
            run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.ChangeSystemSettings(language: "de", dark: true);
        run.Seconds(1);
        run.ChangeSystemSettings(language: "ar");
        run.Seconds(1);
        run.ComparePicture("suddenly-arabic");
        run.BackTwice();
        run.Seconds(1);
        run.Until(() => run.CanTap("Sheet/Tournament"));
        run.TapTwice("Sheet/Tournament");
        run.Seconds(1);
        Assert.True(run.Shown<TournamentsLeaderboardsScreenController>());
    }

    private static int GetShownPlace(TestRun run) =>
        run
            .World.All<LeaderboardPlayerEntryView>()
            .Single(static row => row.Node.ActiveInTree && row.Entry.Player.IsPlayer)
            .Entry.Place;

    /// <summary>Long enough for the retry of a failed request, but too short for the next regular request.</summary>
    private static void SkipMinutes(TestRun run) => run.World.Clock.Local = run.World.Clock.Local.AddMinutes(6);

    private static int DamageBundle(TestRun run)
    {
        var files = Directory
            .GetFiles(run.World.Files.Home, "*tournaments*", SearchOption.AllDirectories)
            .Where(static file => new FileInfo(file).Length > 5000)
            .ToArray();
        foreach (var file in files)
        {
            var bytes = File.ReadAllBytes(file);
            Array.Clear(bytes, bytes.Length / 4, bytes.Length / 2);
            File.WriteAllBytes(file, bytes);
        }
        return files.Length;
    }

    private static void ReplaceScreensByOlderOnes(TestRun run)
    {
        var file = Directory.GetFiles(run.World.Files.Home, "tournaments", SearchOption.AllDirectories).Single();
        OlderPack.Make(file, "award", "awards");
        var about = file + ".klm";
        File.WriteAllText(
            about,
            Regex.Replace(
                File.ReadAllText(about),
                "[0-9a-fA-F]{64}",
                Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)))
            )
        );
    }

    /// <summary>
    /// Goes from the result of the daily challenge to the menu, through the calendar and its tutorial.
    /// </summary>
    private static void ReturnToMenu(TestRun run)
    {
        run.Tap("Safe/Continue");
        run.Until(run.Shown<DailyChallengeTutorialWindow>);
        run.Seconds(1);
        run.Back();
        run.Seconds(1);
        run.Back();
        run.Until(run.Shown<MainMenuWindowView>);
    }

    private static void JoinLeaderboard(CupPlayer player)
    {
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        player.Run.Back();
        player.Run.Seconds(1);
        player.FinishRound(200);
    }

    /// <summary>
    /// Starts the daily challenge without a service. The player has joined the leaderboard and has seen the current
    /// rank.
    /// </summary>
    private static void StartDailyChallengeOffline(CupPlayer player)
    {
        JoinLeaderboard(player);
        CupPlayer.Tournament!.MarkLeaderboardsVisited();
        CupPlayer.Tournament.OnLeaderboardVisited(0);
        player.StopService();
        player.Run.Tap("Sheet/Daily");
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
