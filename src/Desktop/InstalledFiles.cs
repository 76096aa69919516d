namespace KivoChess.Desktop;

/// <summary>Checks the game's own files against a list that is created when the game is published.</summary>
internal static class InstalledFiles
{
    private const string List = "files.txt";

    /// <summary>
    /// Checks that no file is missing. Called before the player's data is opened, because an incomplete game could
    /// damage it. Does nothing if there is no list.
    /// </summary>
    /// <exception cref="DamagedInstallationException">A file is missing. The message names the first one.</exception>
    public static void Check()
    {
        var folder = AppContext.BaseDirectory;
        if (!File.Exists(folder + List))
            return;
        foreach (var file in File.ReadAllLines(folder + List))
            if (!File.Exists(folder + file))
                throw new DamagedInstallationException(new FileNotFoundException($"{file} is missing"));
    }
}
