using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

/// <summary>A sample feature with its own levels. Shows everything that a new game mode needs.</summary>
internal sealed class FifthMode : GameModeProviderBase
{
    /// <summary>Far from the numbers of the game's own modes, so that new modes do not collide with this one.</summary>
    public const GameMode Mode = (GameMode)99;
    public const string Title = "The corner";

    public static IGameData Level(int number, string fen) =>
        new DefaultGameData(Mode, rules: new(new(Mode, 202603, number), Opponent: 6, fen));

    public override BaseGameModeStrategy ProvideMode() => new Strategy();

    private sealed class Strategy : BaseGameModeStrategy
    {
        public override RateUsAnalytics.Placement GetPlacement() => RateUsAnalytics.Placement.core;

        public override string GetLevelTitle() => Title;
    }

    /// <summary>
    /// Registers the game mode after the menu has appeared. Real features do this earlier, when they are set up.
    /// </summary>
    public static void PlugIn() =>
        MatchPlayer.Service<GameModeController>().RegisterGameModeProvider(Mode, new FifthMode());

    /// <summary>Starts a level, and registers the game mode first if this run does not have it yet.</summary>
    public static void Begin(TestRun run, IGameData level)
    {
        run.Until(() => run.Scene == "Menu");
        PlugIn();
        MatchPlayer.Service<GameModeController>().RequestGameStart(level);
        run.Until(() => run.Scene == "Game");
        run.Seconds(0.5);
    }
}
