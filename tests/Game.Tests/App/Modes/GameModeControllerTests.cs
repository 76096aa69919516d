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
        Assert.Same(level, modes.GameData);
        Assert.Equal(mode, modes.ActualGameMode);
    }

    /// <summary>The fade covers the screen between two scenes. If it stayed, nobody could play.</summary>
    [Fact]
    public void The_fade_ends_even_if_a_listener_of_the_scene_change_fails()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        run.ExpectError("the game scene cannot start");
        ProjectContext.Service<SceneFade>().Show();
        SceneHelper.LoadScene(ProjectScenes.Game, static () =>
            throw new InvalidOperationException("the game scene cannot start")
        );
        run.Until(() => run.Scene == "Game");
        run.Until(() => !ProjectContext.Service<SceneFade>().IsCovering);
    }

    [Fact]
    public void A_game_scene_that_cannot_be_built_returns_to_the_menu()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        var build = run.World.Scenes.Build;
        run.World.Scenes.Build = (name, root) =>
        {
            if (name == "Game")
                throw new InvalidOperationException("no board today");
            build(name, root);
        };
        run.ExpectError("no board today");
        MatchPlayer.StartNewGame(run);
        run.Frames(2);
        run.World.Scenes.Build = build;
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
    }
}
