namespace KivoChess.Desktop;

/// <summary>Whoever publishes the game gives it a list of all that belongs to it.</summary>
internal static class OwnFiles
{
    private const string List = "files.txt";

    /// <summary>Before anything that was played is touched: nobody can tell what the game would do without one of them. Does nothing where there is no list.</summary>
    /// <exception cref="DamagedGameException">It names the first one that is missing.</exception>
    public static void Check()
    {
        var folder = AppContext.BaseDirectory;
        if (!File.Exists(folder + List)) return;
        foreach (var file in File.ReadAllLines(folder + List))
            if (!File.Exists(folder + file)) throw new DamagedGameException(new FileNotFoundException($"There is no {file}"));
    }
}
