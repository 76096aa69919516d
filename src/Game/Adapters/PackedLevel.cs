using KivoChess.Chess;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.Game;

/// <summary>A level of a feature as its pack describes it. Packs come over the network, so anything may be in them.</summary>
public class PackedLevel
{
    private const int MinOpponentLevel = 6, MaxOpponentLevel = 10, DefaultOpponentLevel = 8;

    [JsonProperty("fen")] public string? Fen;
    [JsonProperty("level")] public int Level = DefaultOpponentLevel;

    /// <summary>Whether a game can begin with its position.</summary>
    [JsonIgnore]
    public bool IsPlayable
    {
        get
        {
            try { return Fen is not null && ChessPosition.FromFEN(Fen) is not null; }
            catch (Exception problem)
            {
                World.Current.Log.Error($"No game can begin with '{Fen}': {problem.Message}");
                return false;
            }
        }
    }

    public LevelRules RulesFor(LevelSlot slot) => new(slot, Math.Clamp(Level, MinOpponentLevel, MaxOpponentLevel), Fen);

    /// <summary>Null for what cannot be played. Nobody may make another game of that: it would count as the level.</summary>
    public static PackedLevel? Read(string? json)
    {
        try { return JsonConvert.DeserializeObject<PackedLevel>(json ?? "") is { IsPlayable: true } level ? level : null; }
        catch (JsonException problem)
        {
            World.Current.Log.Error($"This is no level: {problem.Message}");
            return null;
        }
    }
}
