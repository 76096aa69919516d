using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>A chess position in which White is to move and has an advantage.</summary>
/// <param name="Chance">Percentage of games that a casual player won from this position.</param>
/// <param name="About">Kind of advantage, such as "mate" or "piece-ahead".</param>
[JsonObject(ItemRequired = Required.Always)]
internal sealed record WinningPosition(string Fen, int Chance, string About)
{
    /// <summary>Path of the file with all positions, in the folder of the game's assets.</summary>
    public const string File = "data/positions.json";

    /// <summary>Difficulty level of the computer in these positions.</summary>
    public const int OpponentLevel = 8;

    /// <summary>Key of the title in the game's texts.</summary>
    [JsonIgnore]
    public string Title => $"position_{About.Replace('-', '_')}";

    /// <summary>
    /// Returns all positions in the order of the file. New ones must be added at its end, because live events choose
    /// positions by their index. The positions of the daily challenge change even then, because it uses them in groups
    /// of seven.
    /// </summary>
    public static IReadOnlyList<WinningPosition> ReadAll(string path) =>
        JsonConvert.DeserializeObject<List<WinningPosition>>(System.IO.File.ReadAllText(path))!;
}
