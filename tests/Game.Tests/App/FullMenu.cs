/*
 * Fills the menu with all its optional entries at once and checks, on a short phone and a tablet,
 * that the ordinary buttons can still be tapped. The callback given to the test run stores a won
 * match and turns on the features before the menu is used. The test then plays one move and
 * leaves, so that the sheet also offers a match to continue.
 */
using KivoChess.Core;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>The menu of somebody who has everything: an event, the tournament, the day's challenge, and a match to go on with.</summary>
public sealed class FullMenu
{
    [Theory]
    [InlineData("phone-short")]
    [InlineData("tablet")]
    public void Everything_has_its_place_and_the_games_own_buttons_stay_below(string device)
    {
        using var service = new GameService();
        using var run = TestRun.Start(world =>
        {
            new SettingsStore().SetValue("LiveOps.WonMatches", 1);
            new ChessApp { Features = service.For(world) }.Begin(world);
            MatchPlayer.SkipLesson();
            ProjectContext.GetGlobalContext().TypeBound += static type =>
            {
                // The event reports other types too, so the six failed games are recorded only
                // once the game manager is bound.
                if (type != typeof(GameManager)) return;
                for (var i = 0; i < 6; i++) ProjectContext.Service<GameProfileManager>().OnGameFailed();
            };
        }, DeviceProfile.Named(device), "2026-03-10 12:00", GameService.Online, device);
        run.Tap("Consent/Safe/Page/Answers/No");
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        run.Until(() => player.MayMove);
        player.Leave();
        run.Until(() => run.CanTap("Sheet/Tournament") && run.CanTap("Event/Content/EventBanner/Button"));
        run.Seconds(2);
        run.Picture($"full-menu-{device}");
        foreach (var button in (string[])["Sheet/Daily", "Sheet/Continue", "Sheet/NewGame", "Safe/Awards", "Safe/Settings"]) Assert.True(run.CanTap(button), button);
    }
}
