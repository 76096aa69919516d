/*
 * Tests when the loading bar of a slow month disappears, using a local server whose pages answer
 * the requests for mirrors, the list of months and the packs. A pack that hangs keeps the download
 * running for as long as a test needs. The player then turns the page, or the date or theme
 * changes, and the bar must go without an error message.
 */
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

public sealed class LoadingBarTests
{
    [Fact]
    public void A_slow_download_shows_a_loading_bar_until_the_player_turns_the_page()
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "slow", "updated_at": "1"}]""";
        // The response stays incomplete and hangs, so the download neither succeeds nor fails
        // while the picture is taken.
        server.Pages["/slow"] = _ => new(Body: TestMonths.CreateMarchPack(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(service: new(server.Url), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Seconds(8);
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Play");
        run.Seconds(1.5);
        run.ComparePicture("month-comes");
        run.Tap("Controls/Previous");
        // Waits long enough for a late message from the abandoned download to show up as well.
        run.Seconds(8);
        Assert.False(run.Shown<KivoPopupView>() || run.Shown<LoadingBar>());
    }

    /// <summary>In both cases the calendar returns to the current month.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Midnight_or_another_theme_also_ends_the_loading_bar(bool isMidnight)
    {
        using var server = new NastyServer();
        server.Pages["/daily/api/v1/coord"] = _ => TestMonths.ListMirrors(server.Url, server.Url);
        server.Pages["/daily/api/v1/dc-content"] = _ =>
            """[{"date": "3_2026", "dc_path": "march", "updated_at": "1"}, {"date": "2_2026", "dc_path": "slow", "updated_at": "1"}]""";
        server.Pages["/march"] = _ => new(Body: TestMonths.CreateMarchPack());
        // The content does not matter here, because the pack for February never arrives
        // completely.
        server.Pages["/slow"] = _ => new(Body: TestMonths.CreateMarchPack(), Missing: 1, Hangs: true);
        using var player = new DailyPlayer(service: new(server.Url), played: new() { IsTutorialShown = true });
        var run = player.Run;
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Tap("Controls/Previous");
        run.Seconds(1);
        run.Tap("Controls/Play");
        run.Seconds(0.5);
        Assert.True(run.Shown<LoadingBar>());
        if (isMidnight)
            run.World.Clock.Local = DailyPlayer.Today.AddDays(1);
        else
            run.ChangeSystemSettings(dark: true);
        run.Seconds(1);
        Assert.False(run.Shown<LoadingBar>());
        // Selects the 19th by hand because the pack for March has a level for that day only; after
        // midnight the calendar would offer the 20th.
        run.Tap(
            run.World.All<DailyChallengeCalendarDay>()
                .Single(static cell => cell.On && cell.Data?.Date == DailyPlayer.Today)
        );
        run.Tap("Controls/Play");
        player.ComeToBoard();
    }
}
