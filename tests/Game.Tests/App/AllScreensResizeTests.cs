/*
 * Walks through the main screens at a given window size and hands each one to a callback.
 * PulledWindow.ComparePulledWithOpened receives VisitScreens and supplies the size and the
 * callback. The visit first prepares progress so that the event and the tournament are both
 * offered, then resizes and restarts, so the screens are seen in a window opened at that size.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;
using KivoChess.LiveOps;

namespace KivoChess.Game.Tests;

public sealed class AllScreensResizeTests
{
    private const string DuringMapEvent = "2026-03-05 12:00";
    private const int MatchesBeforeTournaments = 6;

    [Fact]
    public void A_slowly_pulled_window_looks_as_if_it_was_opened_at_its_size() =>
        PulledWindow.ComparePulledWithOpened(VisitScreens);

    private static void VisitScreens(Vector2 size, Action<TestRun, string> look)
    {
        using var service = new GameService();
        using var run = TestRun.Start(
            world =>
            {
                // Stored before the app begins, so that the value is already there when it starts.
                new SettingsStore().SetValue("LiveOps.WonMatches", 1);
                new ChessApp { Features = service.For(world) }.Begin(world);
            },
            DeviceProfile.Tablet,
            DuringMapEvent,
            GameService.Online
        );
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/No");
        run.Until(() => run.Scene == "Menu");
        // Lost games count as played here, which gets the player to the tournaments without
        // playing six matches.
        for (var i = 0; i < MatchesBeforeTournaments; i++)
            MatchPlayer.Service<GameProfileManager>().OnGameFailed();
        run.Resize(size.X, size.Y);
        run.Seconds(2); // the place of the window is saved once a second
        run.Restart();
        run.Until(() => run.CanTap("Event/Content/EventBanner") && run.CanTap("Sheet/Tournament"));
        // Checks that the restart kept the window's proportions; otherwise the pictures would be
        // of the wrong shape.
        Assert.Equal(size.X / size.Y, run.World.Screen.Pixels.X / run.World.Screen.Pixels.Y, 0.005f);
        Look("menu");

        run.Tap("Safe/Settings");
        Look("settings");
        run.Back();
        run.Seconds(1);
        run.Tap("Safe/Awards");
        Look("awards");
        run.Back();
        run.Seconds(1);
        run.Tap("Sheet/Tournament");
        run.Seconds(1);
        run.Back(); // closes the introduction
        Look("tournament");
        run.Back();
        run.Seconds(1);
        run.Tap("Tabs/Daily");
        run.Seconds(1);
        run.Back(); // closes the introduction
        Look("calendar");
        run.Tap("Tabs/Main");
        run.Seconds(1);
        run.Tap("Event/Content/EventBanner");
        run.Until(run.Shown<LiveOpsEventTutorialPopUpVc>);
        Look("introduction of an event");
        // The button is tapped four times to get through the introduction to the map.
        for (var page = 0; page < 4; page++)
        {
            run.Tap("EventTutorial/Card/Button");
            run.Seconds(1);
        }
        Look("map of an event");
        run.Tap("Safe/Back");
        run.Seconds(1);
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
        Look("game");

        // Waits two seconds before each look, so that opening animations do not end up in the
        // comparison.
        void Look(string screen)
        {
            run.Seconds(2);
            look(run, screen);
        }
    }
}
