using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>Goes on with the saved match, wherever the player asks for it.</summary>
internal sealed class ContinueGameCommand
{
    private readonly InterstitialPlacementStartGame _startGamePlacement = new();
    private readonly InterstitialPlacementContinueGame _continueGamePlacement = new();

    /// <summary>Between two rounds there is a match, but no game to continue.</summary>
    public void Continue(MatchSave? match)
    {
        InterstitialPlacementBase placement = Service<GameSaveProvider>().HaveGame ? _continueGamePlacement : _startGamePlacement;
        placement.ShowInterstitial(
            () => Service<GameModeController>().RequestGameStart(new DefaultGameData(match is { GameMode: GameMode.Tutorial } ? GameMode.Tutorial : GameMode.Default)),
            static state =>
            {
                if (state is AdState.noads or AdState.showing) Service<SceneFade>().Show();
            });
    }
}
