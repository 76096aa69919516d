/*
 * Checks where the menu's parts lie, by tapping them and by comparing their edges. The first test
 * builds a full menu from stored progress, features and a saved match, with a detour through the
 * choice of difficulties on the tablet. The other two set up only the rows or tabs they need and
 * measure them with Edge, which gives heights that can be compared across windows.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>The menu of a player who has an event, a tournament, the daily challenge and a saved match.</summary>
public sealed class MainMenuWindowLayoutTests
{
    [Theory]
    [InlineData("phone-short")]
    [InlineData("tablet")]
    public void All_buttons_of_a_full_menu_can_be_clicked(string device)
    {
        using var service = new GameService();
        using var run = TestRun.Start(
            world =>
            {
                new SettingsStore().SetValue("LiveOps.WonMatches", 1);
                new ChessApp { Features = service.For(world) }.Begin(world);
                MatchPlayer.SkipLesson();
                ProjectContext.GetGlobalContext().TypeBound += static type =>
                {
                    // Other types are bound through the same event. Without this check the six
                    // failures would be recorded again for each of them.
                    if (type != typeof(GameManager))
                        return;
                    for (var i = 0; i < 6; i++)
                        ProjectContext.Service<GameProfileManager>().OnGameFailed();
                };
            },
            DeviceProfile.Named(device),
            "2026-03-10 12:00",
            GameService.Online,
            device
        );
        run.Tap("Consent/Safe/Page/Answers/No");
        // This detour must come before the match is started, because with a saved match the button
        // for a new game asks for confirmation first.
        if (device == "tablet")
            AskForDifficulty(run);
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        run.Until(() => player.MayMove);
        player.Leave();
        run.Until(() => run.CanTap("Sheet/Tournament") && run.CanTap("Event/Content/EventBanner"));
        run.Seconds(2);
        run.ComparePicture($"full-menu-{device}");
        foreach (
            var button in (string[])["Sheet/Daily", "Sheet/Continue", "Sheet/NewGame", "Safe/Awards", "Safe/Settings"]
        )
            Assert.True(run.CanTap(button), button);
    }

    /// <summary>Tests a device that reserves space for itself at all edges of the screen.</summary>
    [Fact]
    public void A_menu_with_all_buttons_does_not_cover_the_buttons_above_it()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet.WithInsets("44 24 44 34"));
        run.Until(() => run.Scene == "Menu");
        run.Rotate();
        var sheet = run.Find<Box>("MainMenu/Sheet");
        // Switches the rows on directly, so that the sheet reaches its full height without any
        // feature behind it. The layout then has to be requested by hand.
        foreach (var row in sheet.Children)
            row.Active = true;
        run.Find<HeroSheet>("MainMenu").LayOut();
        run.Frames(1);
        // Heights grow upwards, so a smaller value for the sheet's top means that it ends below
        // the settings button.
        Assert.True(Edge(sheet, bottom: false) < Edge(run.Find<Box>("Safe/Settings"), bottom: true));
    }

    /// <summary>Tests devices with a system bar at the lower edge, which would cover a lower tab bar.</summary>
    [Theory]
    [InlineData("phone")]
    [InlineData("tablet")]
    public void The_tab_bar_has_the_same_position_in_menu_and_calendar(string device)
    {
        using var player = new DailyPlayer(DeviceProfile.Named(device).WithInsets("0 24 0 20"), test: device);
        var run = player.Run;
        run.Until(() => run.CanTap("Tabs/Daily"));
        // Measured before the tap, while the menu is still there. The calendar has a tab bar of
        // its own, which is compared with this value.
        var inMenu = Edge(run.Find<Box>("MainMenu/Safe/TabBar"), bottom: true);
        run.Tap("Tabs/Daily");
        run.Until(() => run.Shown<DailyChallenge.DailyChallengeCalendarWindow>());
        run.Seconds(1);
        Assert.Equal(inMenu, Edge(run.Find<Box>("Calendar/Tabs/TabBar"), bottom: true), 0.001f);
    }

    /// <summary>Opens the choice of difficulties, and checks that its panel does not cover the tabs.</summary>
    private static void AskForDifficulty(TestRun run)
    {
        run.Until(() => run.CanTap("Sheet/Daily") && run.Find<Box>("Safe/TabBar").ActiveInTree);
        run.Tap("Sheet/NewGame");
        // The rotation belongs to the loop's step: check, rotate, check, rotate. The second
        // rotation takes the tablet back to the orientation in which the caller goes on.
        for (var turns = 0; turns < 2; turns++, run.Rotate())
        {
            run.Seconds(0.5);
            run.ComparePicture($"full-menu-difficulty-{turns}");
            Assert.True(
                Edge(run.Find<Box>("Difficulty/Safe/Panel"), bottom: true)
                    >= Edge(run.Find<Box>("Safe/TabBar"), bottom: false)
            );
        }
        run.Back();
    }

    /// <summary>
    /// Converts the edge from the box's own coordinates to the world's, because boxes with
    /// different parents cannot be compared otherwise.
    /// </summary>
    private static float Edge(Box box, bool bottom) =>
        Vector2.Transform(new(0, bottom ? box.Rect.Bottom : box.Rect.Top), box.ToWorld).Y;
}
