using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>The folders of the game, and the one way in which it writes files. Callable from any thread.</summary>
public sealed class Files : IDisposable
{
    private const string HomeName = "KivoChess";
    private readonly Lazy<string> _data;
    private readonly Lazy<FileChanges> _changes;
    private readonly Log? _log;
    private readonly bool _isDefaultHome;

    /// <param name="home">The folder that holds everything the game writes; by default in the system's usual place.</param>
    /// <param name="log">Hears of all that cannot be opened or written.</param>
    public Files(string? home = null, Log? log = null)
    {
        Home = Path.GetFullPath(home ?? Path.Combine(GetDefaultFolder(), HomeName));
        _isDefaultHome = home is null;
        _log = log;
        _data = new(CreateDataFolder);
        _changes = new(() => new(PlanPath, log));
    }

    /// <summary>Our own folder. The game puts downloaded content beside <see cref="Data"/>, not into it.</summary>
    public string Home { get; }
    /// <summary>
    /// Saved games and settings. The folder is there from the first time someone asks for it, unless the disk refuses: then everything in it
    /// counts as missing, and the game is played without.
    /// </summary>
    public string Data => _data.Value;
    /// <summary>What came with the game; read only.</summary>
    public string Shipped { get; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>
    /// Puts the file there as a whole or leaves the old one as it was, whatever happens meanwhile.
    /// Makes missing folders; a relative path lies below <see cref="Data"/>.
    /// </summary>
    /// <param name="flushes">Not needed for what is checked whenever it is read, and can be fetched again: then nobody waits for a slow disk, and a power cut may leave it empty.</param>
    public void Write(string path, ReadOnlySpan<byte> bytes, bool flushes = true)
    {
        using var file = new FileReplacement(GetFullPath(path));
        file.Write(bytes);
        file.Commit(flushes);
    }

    /// <summary>Somebody has changed the file by hand. What its copy says, if there is one, no longer holds.</summary>
    public void UpdateCopy(string path, byte[] bytes)
    {
        var copy = FileChange.GetCopyPath(GetFullPath(path));
        try
        {
            if (File.Exists(copy) && !File.ReadAllBytes(copy).AsSpan().SequenceEqual(bytes)) Write(copy, bytes);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _log?.Warn(problem.Message); }
    }

    /// <summary>Takes away the file, and before it its copy, or that would come back.</summary>
    public void Delete(string path) => new FileChange(FileChangeKind.Delete, GetFullPath(path)).Apply();

    /// <summary>
    /// Writes file and copy without waiting for the disk: returns at once and never fails. Everything asked for in this way is done in that order, and before
    /// the process ends; until then <see cref="Read"/> and <see cref="Exists"/> answer as if it were done. Such a file is not also written by <see cref="Write"/>.
    /// </summary>
    /// <param name="bytes">Not to be changed any more.</param>
    /// <param name="onFailed">Called if the disk does not take the file yet, once until all is well again; on any thread.</param>
    public void WriteSoon(string path, byte[] bytes, Action? onFailed = null) => _changes.Value.Add(new(FileChangeKind.Write, GetFullPath(path), new(bytes), onFailed));

    /// <inheritdoc cref="WriteSoon(string, byte[], Action?)"/>
    /// <param name="bytes">Called once, on another thread, and not at all for a version that a newer one has overtaken.</param>
    public void WriteSoon(string path, Func<byte[]> bytes) => _changes.Value.Add(new(FileChangeKind.Write, GetFullPath(path), new(bytes)));

    /// <inheritdoc cref="WriteSoon(string, byte[], Action?)"/>
    public void DeleteSoon(string path) => _changes.Value.Add(new(FileChangeKind.Delete, GetFullPath(path)));

    /// <summary>What is to be done soon from now on belongs together, until <see cref="EndGroup"/>: a game that is killed leaves all of it or nothing.</summary>
    internal void BeginGroup() => _changes.Value.BeginGroup();
    internal void EndGroup() => _changes.Value.EndGroup();

    /// <summary>Something that was to be done soon is being done. On a slow disk that takes its time.</summary>
    internal bool IsWriting => _changes.IsValueCreated && _changes.Value.IsWorking;

    /// <summary>All that is to be written has to be on the disk now, also by those who write there on a thread of their own.</summary>
    public event Action? Finishing;

    /// <summary>Returns when all that was to be done soon has been done, or at least tried.</summary>
    public void Finish()
    {
        Finishing?.Invoke();
        if (_changes.IsValueCreated) _changes.Value.Finish();
    }

    /// <summary>Null if there is no such file; anything else that goes wrong is thrown.</summary>
    public byte[]? Read(string path)
    {
        if (IsChanging(path, out var coming)) return coming?.Value.ToArray();
        try { return File.ReadAllBytes(GetFullPath(path)); }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException) { return HasCopy(path) ? ReadCopy(path) : null; }
    }

    /// <summary>What the file holds. One that cannot be read is set aside, and its copy counts; without one there is nothing.</summary>
    /// <param name="read">Throws for bytes that do not belong here.</param>
    public T? Read<T>(string path, Func<byte[], T> read) where T : class
    {
        while (true)
        {
            try { return Read(path) is { } bytes ? read(bytes) : null; }
            catch (Exception damage)
            {
                if (!SetAside(path, damage.Message)) return null;
            }
        }
    }

    /// <summary>Whatever is there, readable or not.</summary>
    public bool Exists(string path) => IsChanging(path, out var coming) ? coming is not null : Path.Exists(GetFullPath(path)) || HasCopy(path);

    /// <summary>All that is written soon is written twice.</summary>
    public bool HasCopy(string path) => File.Exists(FileChange.GetCopyPath(GetFullPath(path)));

    /// <summary>
    /// Gives a file that cannot be used another name, so that a new one can take its place and nothing is lost. While that fails, as with a file
    /// that another program holds open, the copy is read in its place, and what is to be written there soon waits.
    /// </summary>
    /// <returns>Whether there is a copy to be read now.</returns>
    public bool SetAside(string path, string reason)
    {
        Finish();
        var full = GetFullPath(path);
        if (!Path.Exists(full)) return false;
        try
        {
            var aside = FileChange.SetAside(full);
            _log?.Error($"{full} cannot be read and is kept as {aside}: {reason}");
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Error($"{full} cannot be read, nor set aside yet ({problem.Message}): {reason}");
            var copy = HasCopy(full) && !IsChanging(full, out _) ? new Lazy<byte[]>(() => File.ReadAllBytes(FileChange.GetCopyPath(full))) : null;
            _changes.Value.Add(new(FileChangeKind.SetAside, full, copy));
            return copy is not null;
        }
        return File.Exists(full);
    }

    /// <summary>
    /// Ends what an earlier run was doing when it was killed, and clears away what it had only begun to write. Before anything is read, and only for
    /// the one who owns the whole folder.
    /// </summary>
    public void FinishEarlierRuns()
    {
        var begun = Process.GetCurrentProcess().StartTime;
        try
        {
            _changes.Value.FinishEarlierRun();
            foreach (var path in Directory.EnumerateFiles(Home, "*" + FileReplacement.Extension, new EnumerationOptions { RecurseSubdirectories = true }))
                if (File.GetLastWriteTime(path) < begun) File.Delete(path);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _log?.Warn(problem.Message); }
    }

    public void Dispose()
    {
        Finishing?.Invoke();
        if (_changes.IsValueCreated) _changes.Value.Dispose();
    }

    /// <summary>Whoever deletes a file takes its copy first, so a copy alone is what an accident has left. The file comes back.</summary>
    private byte[] ReadCopy(string path)
    {
        var bytes = File.ReadAllBytes(FileChange.GetCopyPath(GetFullPath(path)));
        _log?.Warn($"{GetFullPath(path)} was missing and has come back from its copy");
        try { Write(path, bytes); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { _log?.Warn(problem.Message); }
        return bytes;
    }

    private bool IsChanging(string path, out Lazy<byte[]>? newBytes)
    {
        newBytes = null;
        return _changes.IsValueCreated && _changes.Value.IsChanging(GetFullPath(path), out newBytes);
    }

    /// <summary>Needed in every frame, and so without <see cref="Data"/>: who keeps nothing leaves no folder behind.</summary>
    private string PlanPath => Path.Combine(DataFolder, "plan");
    private string DataFolder => Path.Combine(Home, "data");

    private string CreateDataFolder()
    {
        var folder = DataFolder;
        try { Directory.CreateDirectory(folder); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Warn($"Nothing can be kept: there is no folder {folder} ({problem.Message})");
        }
        RestrictToOwner(folder);
        if (_isDefaultHome) RestrictToOwner(Home);     // a folder that somebody has named may be shared on purpose
        return folder;
    }

    /// <summary>What is in there, the player's id included, is nobody else's business on this computer. Some disks know no such rights.</summary>
    private static void RestrictToOwner(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        try { File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }
    }

    private string GetFullPath(string path) => Path.TrimEndingDirectorySeparator(Path.Combine(Data, path));

    private static string GetDefaultFolder()
    {
        var place = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        return place.Length > 0 ? place : AppContext.BaseDirectory;
    }
}
