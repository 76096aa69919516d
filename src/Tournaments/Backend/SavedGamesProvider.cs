using KivoChess.Core;
using Newtonsoft.Json;

namespace KivoChess.Tournaments;

/// <summary>A finished game that the service has not confirmed yet.</summary>
public sealed class TournamentsSavedGameResult
{
    public long ResultId;

    /// <summary>Token of the player, or empty if nobody was logged in.</summary>
    public string Token = "";
    public SavedGameInfo? Result;

    [JsonIgnore]
    public bool IsValid => !string.IsNullOrEmpty(Token) && ResultId > 0 && Result is { GameInfo.IsValid: true };
}

public sealed class SavedGameInfo
{
    public TournamentsGameRequest? GameInfo;

    /// <summary>Whether the game's time is by the service's clock, and not by the device's.</summary>
    public bool hasServerTimeStamp;
}

/// <summary>
/// Saves finished games until the service has received them, also across restarts and for players who have logged out.
/// Each game gets the service's time as soon as that is known.
/// </summary>
public sealed class SavedGamesProvider
{
    public const string StoreKey = "TournamentsSavedGameResults";

    private readonly IDataProvider _dataProvider;
    private readonly TimeStampController _clock;
    private readonly TournamentsApiMigration _migration;
    private readonly Func<long> _getEarliestPossibleTime;
    private readonly List<TournamentsSavedGameResult> _gameResults;
    private readonly HashSet<long> _pendingForResponse = [];
    private readonly HashSet<long> _usedSeconds = [];
    private long _lastId;

    /// <param name="getEarliestPossibleTime">
    /// Returns the earliest possible time of the saved games, by the service's clock.
    /// </param>
    public SavedGamesProvider(
        IDataProvider dataProvider,
        TimeStampController clock,
        TournamentsApiMigration migration,
        Func<long> getEarliestPossibleTime
    )
    {
        _dataProvider = dataProvider;
        _clock = clock;
        _migration = migration;
        _getEarliestPossibleTime = getEarliestPossibleTime;
        if (migration.GetGamesToMigrate() is { } old)
        {
            _gameResults = old;
            Save();
        }
        else
            _gameResults =
            [
                .. dataProvider
                    .GetValue<List<TournamentsSavedGameResult?>>(StoreKey, [])
                    .OfType<TournamentsSavedGameResult>(),
            ];
    }

    /// <summary>Returns the number of this player's games that the service has not counted yet.</summary>
    public int CountGames(string token) => _gameResults.Count(result => result.Token == token);

    public void SavePassedLevel(int score, string token)
    {
        if (score < 0)
            return;
        var isStamped = _clock.HasServerTimeStamp;
        _gameResults.Add(
            new()
            {
                ResultId = _lastId = Math.Max(ETime.UtcNow.Ticks, _lastId + 1),
                Token = token,
                Result = new()
                {
                    GameInfo = new()
                    {
                        Time = isStamped ? FindFreeSecond(_clock.ServerTimeStamp) : Optimize.Now,
                        Score = score,
                    },
                    hasServerTimeStamp = isStamped,
                },
            }
        );
        Save();
    }

    /// <summary>
    /// Returns the games that can be sent now, by player. Games wait until the service's time is known.
    /// </summary>
    public Dictionary<string, List<TournamentsSavedGameResult>> GetGameResultsToSendPerUser()
    {
        TryApplyServerTimestamp();
        return _gameResults
            .Where(result =>
                result is { IsValid: true, Result.hasServerTimeStamp: true }
                && !_pendingForResponse.Contains(result.ResultId)
            )
            .GroupBy(static result => result.Token)
            .ToDictionary(static player => player.Key, static player => player.ToList());
    }

    /// <summary>Assigns games that were played before the login to the first player who logs in.</summary>
    public void OverrideEmptyTokensForSavedGameResults(string token)
    {
        if (token.Length == 0 || !_gameResults.Exists(static result => string.IsNullOrEmpty(result.Token)))
            return;
        foreach (var result in _gameResults)
            if (string.IsNullOrEmpty(result.Token))
                result.Token = token;
        Save();
    }

    public void TryApplyServerTimestamp()
    {
        if (!_clock.HasServerTimeStamp)
            return;
        var changed = false;
        foreach (var result in _gameResults)
        {
            if (result.Result is not { hasServerTimeStamp: false, GameInfo: { } game })
                continue;
            // The time is limited, because the device's clock may have been wrong during the game.
            game.Time = FindFreeSecond(
                Math.Min(
                    Math.Max(_clock.ApplyServerTimeStamp(game.Time), _getEarliestPossibleTime()),
                    _clock.ServerTimeStamp
                )
            );
            result.Result.hasServerTimeStamp = changed = true;
        }
        if (changed)
            Save();
    }

    public void AppToPending(IEnumerable<TournamentsSavedGameResult> results) =>
        _pendingForResponse.UnionWith(results.Select(static result => result.ResultId));

    /// <param name="success">Whether the service has received the games. They are then deleted here.</param>
    public void RemoveFromPending(bool success, IReadOnlyCollection<TournamentsSavedGameResult> results)
    {
        HashSet<long> ids = [.. results.Select(static result => result.ResultId)];
        _pendingForResponse.ExceptWith(ids);
        if (success && _gameResults.RemoveAll(result => ids.Contains(result.ResultId)) > 0)
            Save();
    }

    /// <summary>Discards all games after the player's data was deleted.</summary>
    public void Clear() => _gameResults.Clear();

    /// <summary>
    /// Returns this second, or the next one without a game, because the service identifies a player's games by their
    /// time.
    /// </summary>
    private long FindFreeSecond(long time)
    {
        while (
            _gameResults.Exists(other =>
                other.Result is { hasServerTimeStamp: true, GameInfo: { } game } && game.Time == time
            ) || !_usedSeconds.Add(time)
        )
            time++;
        return time;
    }

    private void Save()
    {
        _dataProvider.SetValue(StoreKey, _gameResults);
        if (!_migration.AreGamesMigrated)
            // Set again here, because deleting the player's data also deletes it, and the games need no second
            // migration.
            _migration.AreGamesMigrated = true;
    }
}
