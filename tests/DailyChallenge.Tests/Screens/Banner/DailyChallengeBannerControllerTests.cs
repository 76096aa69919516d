/*
 * Taps the button of the current day in the menu while the service lacks the day, the month or a
 * complete answer, or cannot be reached. The player must get a message or a new day instead of an
 * endless loading screen, and be able to go on from the menu. The tests with a NastyServer shape
 * its answers page by page; the last one stops and starts the player's own service.
 */
using KivoChess.Awards;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>The banner on the menu, which starts the current day.</summary>
public sealed class DailyChallengeBannerControllerTests
{
    [Fact]
    public void A_day_that_is_missing_in_its_pack_cannot_be_played()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}]""";
        server.Pages["/march"] = _ => new(Body: TestMonths.CreateMarchPack());
        // The pack is valid and belongs to the right month, but has no level for the 18th, so the
        // lack shows only when the day is opened.
        using var player = new DailyPlayer(now: "2026-03-18 12:00", service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(1);
        Assert.Equal("Menu", run.Scene);
        run.Tap("Card/Button1");
        run.Seconds(1);
        // Closing the message leads back to the menu, and the attempt leaves no progress behind.
        Assert.True(run.Shown<MainMenuWindowView>());
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(new(2026, 3, 18)));
    }

    [Fact]
    public void A_month_that_the_service_does_not_have_opens_a_message_about_the_date()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url);
        // The service answers, but knows no months. This differs from a service that cannot be
        // reached, and leads to another message.
        server.Pages["/daily/api/v1/dc-content"] = _ => "[]";
        // The service reports March 2025 while the game's clock says 2026, so the message can
        // point to the date.
        server.Pages["/daily/api/v1/current-date"] = _ => """{"month": 3, "year": 2025}""";
        using var player = new DailyPlayer(service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(0.5);
        Assert.False(run.Shown<LoadingScreen>());
        run.ComparePicture("wrong-date");
    }

    [Fact]
    public void A_new_day_closes_the_loading_screen_of_the_old_one()
    {
        using var server = new NastyServer();
        // The same mirror twice, with a pack that never completes, keeps the loading screen open
        // long enough for the day to change.
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/slow"] = _ => new(Body: TestMonths.CreateMarchPack(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(now: "2026-03-31 23:59", service: new(server.Url));
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<LoadingScreen>());
        // Midnight passes during the download. The new day is in another month, so waiting for the
        // pack of March has no more use.
        run.World.Clock.Local = new(2026, 4, 1, 0, 0, 1);
        run.Until(() => !run.Shown<LoadingScreen>());
        run.Until(() => run.CanTap("Sheet/Daily"));
        // The banner has to show the new day, not only be free to tap again.
        Assert.Contains(run.World.All<Label>(), static label => label is { On: true, Text: "1 April" });
    }

    [Fact]
    public void Without_a_service_a_message_appears_and_later_the_day_can_be_played()
    {
        using var player = new DailyPlayer(online: false);
        var run = player.Run;
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        run.Seconds(0.5);
        run.ComparePicture("no-month");
        Assert.False(run.Shown<LoadingScreen>());
        run.Tap("Card/Button1");
        run.Seconds(1);
        run.Tap("Safe/Awards");
        run.Seconds(1);
        // Without a list of months the awards page has no cups to show and offers a retry instead.
        Assert.True(run.Shown<RetryRowView>());

        player.StartService();
        run.Tap("Message/Button");
        // Four cups, for the first month of the calendar, three months back, up to the current
        // one. The content of the cells appears only after loading, so active cells are counted.
        run.Until(() =>
            run.World.All<ChallengeCellView>()
                .Count(static cell => cell.On && cell.Node.Find("Content") is { Active: true }) == 4
        );
        run.Seconds(1);
        run.ComparePicture("four-cups-to-win");
        run.Tap("Safe/Done");
        run.Seconds(1);
        // The same button that led to the message now has to open the board, without a restart in
        // between.
        run.Tap("Sheet/Daily");
        player.ComeToBoard();
    }
}
