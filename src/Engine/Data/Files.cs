namespace KivoChess.Engine;

/// <summary>The folders of the game, and the one way in which it writes files. Callable from any thread.</summary>
public sealed class Files : IDisposable
{
    private const string HomeName = "KivoChess";
    private readonly Lazy<string> _data;
    private readonly Lazy<FileChanges> _changes;

    /// <param name="home">The folder that holds everything the game writes; by default in the system's usual place.</param>
    /// <param name="log">Hears, once, of a disk that refuses what was to be written soon.</param>
    public Files(string? home = null, Log? log = null)
    {
        Home = Path.GetFullPath(home ?? Path.Combine(UsualPlace(), HomeName));
        _data = new(() => Directory.CreateDirectory(Path.Combine(Home, "data")).FullName);
        _changes = new(() => new(log));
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

    /// <summary>
    /// The same without waiting for the disk: returns at once and never fails. Everything asked for in this way is done in that order, and before
    /// the process ends; until then <see cref="Read"/> and <see cref="Exists"/> answer as if it were done. Such a file is not also written by <see cref="Write"/>.
    /// </summary>
    /// <param name="bytes">Not to be changed any more.</param>
    public void WriteSoon(string path, byte[] bytes) => _changes.Value.Add(Full(path), bytes);

    /// <inheritdoc cref="WriteSoon"/>
    public void DeleteSoon(string path) => _changes.Value.Add(Full(path), null);

    /// <summary>Returns when all that was to be done soon has been done, or at least tried.</summary>
    public void Finish()
    {
        if (_changes.IsValueCreated) _changes.Value.Finish();
    }

    /// <summary>Null if there is no such file; anything else that goes wrong is thrown.</summary>
    public byte[]? Read(string path)
    {
        if (IsChanging(path, out var coming)) return coming;
        try { return File.ReadAllBytes(Full(path)); }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException) { return null; }
    }

    public bool Exists(string path) => IsChanging(path, out var coming) ? coming is not null : File.Exists(Full(path));

    /// <summary>Gives a damaged file another name, so that a new one can take its place and nothing is lost.</summary>
    /// <returns>Where it is now.</returns>
    public string SetAside(string path)
    {
        Finish();
        var aside = Enumerable.Range(1, int.MaxValue).Select(number => $"{Full(path)}.damaged{number}").First(free => !File.Exists(free));
        File.Move(Full(path), aside);
        return aside;
    }

    public void Dispose()
    {
        if (_changes.IsValueCreated) _changes.Value.Dispose();
    }

    private bool IsChanging(string path, out byte[]? coming)
    {
        coming = null;
        return _changes.IsValueCreated && _changes.Value.TryRead(Full(path), out coming);
    }

    private string Full(string path) => Path.Combine(Data, path);

    private static string UsualPlace()
    {
        var place = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return place.Length > 0 ? place : AppContext.BaseDirectory;
    }
}
