namespace KivoChess.Engine;

/// <summary>The folders of the game, and the one way in which it writes files. Callable from any thread.</summary>
public sealed class Files
{
    private const string HomeName = "KivoChess";
    private readonly Lazy<string> _data;

    /// <param name="home">The folder that holds everything the game writes; by default in the system's usual place.</param>
    public Files(string? home = null)
    {
        Home = Path.GetFullPath(home ?? Path.Combine(UsualPlace(), HomeName));
        _data = new(() => Directory.CreateDirectory(Path.Combine(Home, "data")).FullName);
    }

    /// <summary>Our own folder. The game puts downloaded content beside <see cref="Data"/>, not into it.</summary>
    public string Home { get; }
    /// <summary>Saved games and settings. The folder is there from the first time someone asks for it.</summary>
    public string Data => _data.Value;
    /// <summary>What came with the game; read only.</summary>
    public string Shipped { get; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>
    /// Puts the file there as a whole or leaves the old one as it was, whatever happens meanwhile.
    /// Makes missing folders; a relative path lies below <see cref="Data"/>.
    /// </summary>
    public void Write(string path, ReadOnlySpan<byte> bytes)
    {
        using var file = new FileReplacement(Full(path));
        file.Write(bytes);
        file.Commit();
    }

    /// <summary>Null if there is no such file; anything else that goes wrong is thrown.</summary>
    public byte[]? Read(string path)
    {
        try { return File.ReadAllBytes(Full(path)); }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException) { return null; }
    }

    private string Full(string path) => Path.Combine(Data, path);

    private static string UsualPlace()
    {
        var place = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return place.Length > 0 ? place : AppContext.BaseDirectory;
    }
}
