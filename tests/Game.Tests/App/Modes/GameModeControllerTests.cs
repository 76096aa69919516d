/*
 * Checks the counts that the profile keeps of attempts, finished levels and wins, and that a save
 * with an undefined mode can still be continued. The first test talks to the controller directly:
 * it requests a start, waits for the scene Game and then reports the result itself, so no move is
 * played. The second goes through the menu and changes the save before a restart.
 */
using KivoChess.Core;

namespace KivoChess.Game.Tests;

public sealed class GameModeControllerTests
{
    [Theory]
    [InlineData(GameMode.Default, true, 1, 1, 1)]
    [InlineData(GameMode.Default, false, 1, 1, 0)]
    [InlineData(GameMode.Tutorial, true, 1, 1, 1)]
    // No feature has registered this mode, so it is played like a standard match.
    [InlineData(GameMode.LiveOps, true, 1, 1, 1)]
    public void Attempts_finished_levels_and_wins_are_counted(
        GameMode mode,
        bool isWon,
        int attempts,
        int finished,
        int successes
    )
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var (modes, profile) = (
            ProjectContext.Service<GameModeController>(),
            ProjectContext.Service<GameProfileManager>()
        );
        DefaultGameData level = new(mode);
        modes.RequestGameStart(level);
        run.Until(() => run.Scene == "Game");
        if (isWon)
            modes.OnLevelCompleted(level);
        else
            modes.OnLevelFailed(level);
        Assert.Equal(
            (attempts, finished, successes),
            (profile.TotalLevelAttempts, profile.TotalFinishedLevels, profile.TotalSuccessLevels)
        );
        // The controller must hold the very object that was passed in, not an equal copy, since
        // the caller goes on reading its level from it.
        Assert.Same(level, modes.GameData);
        Assert.Equal(mode, modes.ActualGameMode);
    }

    /// <summary>Such a save comes from a newer version, or is damaged.</summary>
    [Fact]
    public void A_match_with_an_unknown_mode_continues_as_a_standard_match()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Leave();
        var saves = MatchPlayer.Service<MatchSaveProvider>();
        var match = saves.LoadMatch()!;
        // An enum variable accepts numbers without a named member, so the cast compiles and 77
        // reaches the save.
        match.GameMode = (GameMode)77;
        saves.SaveMatch(match);
        run.Restart();
        player.StartFromMenu("Sheet/Continue");
        run.Until(() => player.MayMove);
    }
}
