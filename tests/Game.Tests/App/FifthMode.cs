using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

/// <summary>A made-up feature with levels of its own: all that it takes to plug one into the game.</summary>
internal sealed class FifthMode : GameModeProviderBase
{
    /// <summary>Far from the numbers of the game's own modes, which may become more.</summary>
    public const GameMode Mode = (GameMode)99;
    public const string Title = "The corner";

    public static IGameData Level(int number, string fen) => new DefaultGameData(Mode, rules: new(new(Mode, 202603, number), Opponent: 6, fen));
    public override BaseGameModeStrategy ProvideMode() => new Strategy();

    private sealed class Strategy : BaseGameModeStrategy
    {
        public override RateUsAnalytics.Placement GetPlacement() => RateUsAnalytics.Placement.core;
        public override string GetLevelTitle() => Title;
    }

    /// <summary>What a feature does when it is set up; here as soon as the menu has come.</summary>
    public static void PlugIn() => MatchPlayer.Service<GameModeController>().RegisterGameModeProvider(Mode, new FifthMode());

    /// <summary>In a run that hasn't got the mode yet.</summary>
    public static void Begin(TestRun run, IGameData level)
    {
        run.Until(() => run.Scene == "Menu");
        PlugIn();
        MatchPlayer.Service<GameModeController>().RequestGameStart(level);
        run.Until(() => run.Scene == "Game");
        run.Seconds(0.5);
    }
}
