using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Demo;

/// <summary>
/// Reads and writes the files of puzzles. Supplied puzzles are read-only. The player's own puzzles are in the folder of
/// the demo and get the next numbers.
/// </summary>
public sealed class XMLHelper(World world)
{
    private const string Extension = ".xml";
    private const string LevelFolder = "PuzzleLevel/";
    private const string EmptyLevelName = "EmptyLevel";

    /// <summary>Number of puzzles. They are numbered from 1 without gaps.</summary>
    public int Count
    {
        get
        {
            var count = 0;
            while (ReadFile(new(count + 1)) is not null)
                count++;
            return count;
        }
    }

    /// <exception cref="FileNotFoundException">There is no such puzzle.</exception>
    public XMLPuzzlePositionContainer Load(PuzzleLevel level)
    {
        var file = ReadFile(level)
            ?? throw new FileNotFoundException($"The file {LevelFolder}{level} might not exist, please check.");
        return XMLPuzzlePositionContainer.Read(file);
    }

    /// <summary>
    /// Saves moves as the next puzzle. The positions after White's and after Black's moves are in separate lists.
    /// </summary>
    public PuzzleLevel SaveEPDHistoriesToXML(
        ChessColor first,
        string name,
        string startingEPD,
        IReadOnlyList<string> white,
        IReadOnlyList<string> black
    )
    {
        var (mine, others) = first.IsWhite ? (white, black) : (black, white);
        if (mine.Count - others.Count is not (0 or 1))
            throw new ArgumentException("This will never happen");
        var line = mine.SelectMany(
            (position, index) => index < others.Count ? new[] { position, others[index] } : [position]
        );
        var level = new PuzzleLevel(Count + 1);
        Save($"{LevelFolder}{level}", new(name, [startingEPD, .. line]), "Puzzle level");
        return level;
    }

    /// <summary>Saves a position without moves. It is not shown in the list, because it is no puzzle yet.</summary>
    public void SaveInitialEPDToXML(string epd)
    {
        var number = 1;
        while (world.Files.Exists(SavedFilePath($"{EmptyLevelName}{number}")))
            number++;
        Save($"{EmptyLevelName}{number}", new("", [epd]), "Empty puzzle level");
    }

    private void Save(string path, XMLPuzzlePositionContainer level, string what)
    {
        world.Files.Write(SavedFilePath(path), level.ToBytes());
        world.Log.Info($"{what} saved to file {path}{Extension}");
    }

    private byte[]? ReadFile(PuzzleLevel level)
    {
        var shipped = Path.Combine(world.Files.Shipped, "data", "demo", $"{LevelFolder}{level}{Extension}");
        return File.Exists(shipped)
            ? File.ReadAllBytes(shipped)
            : world.Files.Read(SavedFilePath($"{LevelFolder}{level}"));
    }

    private static string SavedFilePath(string path) => $"{DemoApp.Folder}{path}{Extension}";
}
