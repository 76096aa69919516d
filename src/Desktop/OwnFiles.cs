namespace KivoChess.Desktop;

/// <summary>Whoever publishes the game gives it a list of all that it reads.</summary>
internal static class OwnFiles
{
    private const string List = "files.txt";

    /// <summary>The first one that is not there; null if nothing is missing, or nobody made a list.</summary>
    public static string? Missing()
    {
        var folder = AppContext.BaseDirectory;
        var list = folder + List;
        return File.Exists(list) ? Array.Find(File.ReadAllLines(list), file => !File.Exists(folder + file)) : null;
    }
}
