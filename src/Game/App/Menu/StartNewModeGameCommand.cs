using System.Globalization;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Starts the next game. Players whose game consists of levels or challenges get the next one at once. All others
/// choose the difficulty first.
/// </summary>
public sealed class StartNewModeGameCommand : StartNewGameCommand
{
    private const int NewModesWinsToFinish = 1;
    private const byte BotDifficultyWithoutBalance = 8;

    private readonly NewModesLevelsProvider _newModesLevelsProvider = Service<NewModesLevelsProvider>();
    private readonly DifficultyProvider _difficultyProvider = Service<DifficultyProvider>();
    private readonly GameProfileManager _gameProfileManager = Service<GameProfileManager>();
    private readonly NewModeRemoteBalanceProvider _newModeRemoteBalanceProvider =
        Service<NewModeRemoteBalanceProvider>();

    public bool IsNewMode => _newModesLevelsProvider.IsNewLevelsFlow;

    /// <param name="isMenu">Whether the player starts the game from the menu, and not after a game.</param>
    public void StartNewGame(bool isMenu)
    {
        switch (_newModesLevelsProvider.CurrentNewModesType)
        {
            case NewModesType.Levels:
                StartLevel();
                break;
            case NewModesType.Challenges:
                StartChallenge();
                break;
            default:
                Service<WindowsManager>()
                    .Open<DifficultySelectWindowController, DifficultySelectSettings>(new(isMenu), isPopup: true);
                break;
        }
    }

    /// <summary>Returns the challenge that would start now.</summary>
    public ChallengeData GetChallengeData(ChallengesData data) =>
        data.ChallengesConfiguration[GetCurrentIndex(data.ChallengesConfiguration)];

    private void StartLevel()
    {
        if (!_newModeRemoteBalanceProvider.TryGetLevelsData(out var data))
            data = World.Current.Assets.Load<LevelsData>("data/levels");
        if (data.LevelsConfiguration is not { Count: > 0 } levels)
        {
            StartWithoutBalance();
            return;
        }
        var index = GetCurrentIndex(levels);
        ConfigureBotDifficulty(levels[index].BotDifficulty);
        StartNewGame(NewModesWinsToFinish, new(index + 1, BalanceName(data.Version), null));
    }

    private void StartChallenge()
    {
        if (
            !_newModeRemoteBalanceProvider.TryGetChallengesData(out var data)
            || data.ChallengesConfiguration.Count == 0
        )
            data = World.Current.Assets.Load<ChallengesData>("data/challenges");
        if (data.ChallengesConfiguration is not { Count: > 0 } challenges)
        {
            StartWithoutBalance();
            return;
        }
        var index = GetCurrentIndex(challenges);
        ConfigureBotDifficulty(challenges[index].BotDifficulty);
        StartNewGame(NewModesWinsToFinish, new(index + 1, BalanceName(data.Version), challenges[index].ChallengeFen));
    }

    private void StartWithoutBalance()
    {
        ConfigureBotDifficulty(BotDifficultyWithoutBalance);
        StartNewGame(NewModesWinsToFinish, new(ChessConstants.NoLevel, ChessConstants.EmptyBalance, null));
    }

    /// <summary>Returns the index of the player's current level. The first level follows the last.</summary>
    private int GetCurrentIndex<T>(List<T> levels) => Math.Max(_gameProfileManager.Level - 1, 0) % levels.Count;

    /// <summary>
    /// Sets the difficulty of a level, unless a lost challenge has lowered the difficulty for the next one.
    /// </summary>
    private void ConfigureBotDifficulty(byte botDifficulty)
    {
        if (_difficultyProvider.HaveDifficultyConfigurationForChallenge)
            return;
        var (type, offset) = DifficultyProvider.GetGameDifficultyConfiguration(botDifficulty);
        _difficultyProvider.SetType(type, offset);
    }

    private static string BalanceName(int version) =>
        version == -1 ? ChessConstants.DefaultBalance : version.ToString(CultureInfo.InvariantCulture);
}
