using Newtonsoft.Json;

namespace KivoChess.Service;

/// <summary>A position in which White is to move and stands better.</summary>
/// <param name="Chance">How many of 100 games a casual player won from here.</param>
/// <param name="About">What it is like: "mate", "piece-ahead" and the like.</param>
[JsonObject(ItemRequired = Required.Always)]
internal sealed record WinningPosition(string Fen, int Chance, string About)
{
    /// <summary>Its place in the folder of the game's assets.</summary>
    public const string File = "data/positions.json";

    /// <summary>How well the computer plays against the stronger side.</summary>
    public const int OpponentLevel = 8;

    /// <summary>The title's key in the game's texts.</summary>
    [JsonIgnore] public string Title => $"position_{About.Replace('-', '_')}";

    /// <summary>All of them, the easiest first. Their order decides which event has which: new ones go to the end. With each whole week more, the days are dealt anew.</summary>
    public static IReadOnlyList<WinningPosition> ReadAll(string path) =>
        JsonConvert.DeserializeObject<List<WinningPosition>>(System.IO.File.ReadAllText(path))!;
}
