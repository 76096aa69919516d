using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>Starts a new match, which replaces the saved one.</summary>
public class StartNewGameCommand
{
    private readonly GameModeController _gameModeController = Service<GameModeController>();
    private readonly GameSaveProvider _gameSaveProvider = Service<GameSaveProvider>();
    private readonly MatchSaveProvider _matchSaveProvider = Service<MatchSaveProvider>();
    private readonly GameOptionsProvider _gameOptionsProvider = Service<GameOptionsProvider>();
    private readonly InterstitialPlacementStartGame _interstitialPlacementStartGame = new();

    /// <param name="wins">Number of won rounds that ends the match.</param>
    /// <param name="configuration">Settings of the level, or null for an ordinary game.</param>
    public void StartNewGame(int wins, GameConfiguration? configuration)
    {
        _gameOptionsProvider.SetWinsToFinish(wins);
        _interstitialPlacementStartGame.ShowInterstitial(
            () =>
            {
                DeleteSaves();
                _gameModeController.RequestGameStart(new DefaultGameData(GameMode.Default, configuration));
            },
            state =>
            {
                // Covers the screen, so that the menu is not visible between the ad and the game.
                if (state is AdState.noads or AdState.showing)
                    ProjectContext.GetInstance<SceneFade>()?.Show();
            }
        );
    }

    public void DeleteSaves()
    {
        _matchSaveProvider.DeleteMatch();
        _gameSaveProvider.DeleteSave();
    }
}
