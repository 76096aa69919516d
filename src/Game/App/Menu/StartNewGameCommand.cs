using KivoChess.Core;
using KivoChess.Native;

namespace KivoChess.Game;

/// <summary>Starts a new match in place of the saved one.</summary>
public class StartNewGameCommand
{
    private readonly GameModeController _gameModeController = Service<GameModeController>();
    private readonly GameSaveProvider _gameSaveProvider = Service<GameSaveProvider>();
    private readonly MatchSaveProvider _matchSaveProvider = Service<MatchSaveProvider>();
    private readonly GameOptionsProvider _gameOptionsProvider = Service<GameOptionsProvider>();
    private readonly InterstitialPlacementStartGame _interstitialPlacementStartGame = new();

    /// <param name="wins">Round wins that end the match.</param>
    /// <param name="configuration">What the level asks for; null for a plain game.</param>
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
                // Under the advertisement, the screen already belongs to the next scene.
                if (state is AdState.noads or AdState.showing) ProjectContext.GetInstance<SceneFade>()?.Show();
            });
    }

    public void DeleteSaves()
    {
        _matchSaveProvider.DeleteMatch();
        _gameSaveProvider.DeleteSave();
    }
}
