using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>Continues the saved match, from the menu or from other screens.</summary>
internal sealed class ContinueGameCommand
{
    private readonly InterstitialPlacementStartGame _startGamePlacement = new();
    private readonly InterstitialPlacementContinueGame _continueGamePlacement = new();

    /// <summary>
    /// Shows an ad, then continues the match. If no round of the match is saved, starts a new round, after the ad for
    /// the start of a game.
    /// </summary>
    public void Continue(MatchSave? match)
    {
        InterstitialPlacementBase placement = Service<GameSaveProvider>().HaveGame
            ? _continueGamePlacement
            : _startGamePlacement;
        placement.ShowInterstitial(
            () =>
                Service<GameModeController>()
                    .RequestGameStart(
                        new DefaultGameData(
                            match is { GameMode: GameMode.Tutorial } ? GameMode.Tutorial : GameMode.Default
                        )
                    ),
            static state =>
            {
                if (state is AdState.noads or AdState.showing)
                    Service<SceneFade>().Show();
            }
        );
    }
}
