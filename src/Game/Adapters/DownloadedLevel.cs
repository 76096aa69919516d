using KivoChess.Chess;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.Game;

/// <summary>
/// A level from a downloaded pack, for example of the daily challenge. Any of its values can be missing or wrong.
/// </summary>
public class DownloadedLevel
{
    private const int MinOpponentLevel = 6;
    private const int MaxOpponentLevel = 10;
    private const int DefaultOpponentLevel = 8;

    [JsonProperty("fen")]
    public string? Fen;

    [JsonProperty("level")]
    public int Level = DefaultOpponentLevel;

    /// <summary>Whether a game can start from the position.</summary>
    [JsonIgnore]
    public bool IsPlayable
    {
        get
        {
            try
            {
                return Fen is not null && ChessPosition.FromFEN(Fen) is not null;
            }
            catch (Exception problem)
            {
                World.Current.Log.Error(
                    $"A level cannot be played, because its position '{Fen}' is invalid: {problem.Message}"
                );
                return false;
            }
        }
    }

    public LevelRules RulesFor(SaveSlot slot) => new(slot, Math.Clamp(Level, MinOpponentLevel, MaxOpponentLevel), Fen);

    /// <summary>
    /// Returns the level, or null if it cannot be played. Callers must not start an ordinary game instead, because that
    /// would count as the level.
    /// </summary>
    public static DownloadedLevel? Read(string? json)
    {
        try
        {
            return JsonConvert.DeserializeObject<DownloadedLevel>(json ?? "") is { IsPlayable: true } level
                ? level
                : null;
        }
        catch (JsonException problem)
        {
            World.Current.Log.Error($"A level cannot be read: {problem.Message}");
            return null;
        }
    }
}
