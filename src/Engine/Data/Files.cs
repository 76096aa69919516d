using System.Diagnostics;

namespace KivoChess.Engine;

/// <summary>Knows the game's folders, and reads and writes its files. Callable from any thread.</summary>
public sealed class Files : IDisposable
{
    private const string HomeName = "KivoChess";
    private readonly Lazy<string> _data;
    private readonly Lazy<FileChanges> _changes;
    private readonly Log? _log;
    private readonly bool _isDefaultHome;

    /// <param name="home">
    /// Folder for everything that the game writes. By default a folder in the system's usual place.
    /// </param>
    /// <param name="log">Gets a message about each file that cannot be opened or written.</param>
    public Files(string? home = null, Log? log = null)
    {
        Home = Path.GetFullPath(home ?? Path.Combine(GetDefaultFolder(), HomeName));
        _isDefaultHome = home is null;
        _log = log;
        _data = new(CreateDataFolder);
        _changes = new(() => new(JournalPath, log));
    }

    /// <summary>
    /// The game's own folder. Downloaded content is saved in it beside <see cref="Data"/>, not inside.
    /// </summary>
    public string Home { get; }

    /// <summary>
    /// Folder for saved games and settings, created when this is first read. If that fails, all files in it count as
    /// missing, and the game runs without them.
    /// </summary>
    public string Data => _data.Value;

    /// <summary>Folder with the assets that came with the game. Read only.</summary>
    public string Shipped { get; } = Path.Combine(AppContext.BaseDirectory, "assets");

    /// <summary>
    /// Writes a file so that it is either complete or unchanged, whatever happens meanwhile. Creates missing folders. A
    /// relative path starts at <see cref="Data"/>.
    /// </summary>
    /// <param name="flushes">
    /// Whether to wait until the content is on the disk. Not needed for files that are checked when they are read and
    /// can be downloaded again. Without waiting, a power cut may leave the file empty.
    /// </param>
    public void Write(string path, ReadOnlySpan<byte> bytes, bool flushes = true)
    {
        using var file = new FileReplacement(GetFullPath(path));
        file.Write(bytes);
        file.Commit(flushes);
    }

    /// <summary>
    /// Updates the copy of a file after somebody has changed the file by hand. Does nothing if the file has no copy.
    /// </summary>
    public void UpdateCopy(string path, byte[] bytes)
    {
        var copy = FileChange.GetCopyPath(GetFullPath(path));
        try
        {
            if (File.Exists(copy) && !File.ReadAllBytes(copy).AsSpan().SequenceEqual(bytes))
                Write(copy, bytes);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Warn(problem.Message);
        }
    }

    /// <summary>
    /// Deletes a file and its copy. The copy goes first, otherwise the file could be restored from it.
    /// </summary>
    public void Delete(string path) => new FileChange(FileChangeKind.Delete, GetFullPath(path)).Apply();

    /// <summary>
    /// Writes a file and its copy in the background. Returns at once and never throws. All changes are made in order
    /// and before the process ends. Until then, <see cref="Read"/> and <see cref="Exists"/> already return the new
    /// state. <see cref="Write"/> must not be used for the same file.
    /// </summary>
    /// <param name="bytes">New content. The caller must not change it any more.</param>
    /// <param name="onFailed">
    /// Called on any thread if the file cannot be written yet. Further failures of the same file are not reported until
    /// all waiting files have been written.
    /// </param>
    public void WriteSoon(string path, byte[] bytes, Action? onFailed = null) =>
        _changes.Value.Add(new(FileChangeKind.Write, GetFullPath(path), new(bytes), onFailed));

    /// <inheritdoc cref="WriteSoon(string, byte[], Action?)"/>
    /// <param name="bytes">Creates the new content on another thread. Called at most once, and not at all if a newer version replaces this one.</param>
    public void WriteSoon(string path, Func<byte[]> bytes) =>
        _changes.Value.Add(new(FileChangeKind.Write, GetFullPath(path), new(bytes)));

    /// <summary>
    /// Deletes a file and its copy in the background. Returns at once and never throws. <see cref="Read"/> and <see
    /// cref="Exists"/> treat the file as missing from now on.
    /// </summary>
    public void DeleteSoon(string path) => _changes.Value.Add(new(FileChangeKind.Delete, GetFullPath(path)));

    /// <summary>
    /// Starts a group of background changes that ends with <see cref="EndGroup"/>. If the game is killed, either all of
    /// them are on the disk or none.
    /// </summary>
    internal void BeginGroup() => _changes.Value.BeginGroup();

    internal void EndGroup() => _changes.Value.EndGroup();

    /// <summary>Whether a background change is being written. This can take long on a slow disk.</summary>
    internal bool IsWriting => _changes.IsValueCreated && _changes.Value.IsWorking;

    /// <summary>
    /// Raised when everything must be saved now. Listeners that write on their own threads have to finish writing
    /// before they return.
    /// </summary>
    public event Action? SaveRequested;

    /// <summary>Waits until all background changes are written, or have at least been tried.</summary>
    public void Finish()
    {
        SaveRequested?.Invoke();
        if (_changes.IsValueCreated)
            _changes.Value.Finish();
    }

    /// <summary>Returns the content of a file, or null if there is none. Throws for all other problems.</summary>
    public byte[]? Read(string path)
    {
        if (IsChanging(path, out var coming))
            return coming?.Value.ToArray();
        try
        {
            return File.ReadAllBytes(GetFullPath(path));
        }
        catch (Exception missing) when (missing is FileNotFoundException or DirectoryNotFoundException)
        {
            return HasCopy(path) ? ReadCopy(path) : null;
        }
    }

    /// <summary>
    /// Reads and converts a file. If the file is damaged, it is renamed, and its copy is read instead. Returns null if
    /// neither can be used.
    /// </summary>
    /// <param name="read">Converts the content. Throws if it is damaged.</param>
    public T? Read<T>(string path, Func<byte[], T> read)
        where T : class
    {
        while (true)
        {
            try
            {
                return Read(path) is { } bytes ? read(bytes) : null;
            }
            catch (Exception damage)
            {
                if (!SetAside(path, damage.Message))
                    return null;
            }
        }
    }

    /// <summary>Returns whether there is a file or its copy, readable or not.</summary>
    public bool Exists(string path) =>
        IsChanging(path, out var coming) ? coming is not null : Path.Exists(GetFullPath(path)) || HasCopy(path);

    /// <summary>Returns whether the file has a copy. Each file that is written in the background has one.</summary>
    public bool HasCopy(string path) => File.Exists(FileChange.GetCopyPath(GetFullPath(path)));

    /// <summary>
    /// Renames a damaged file, so that a new one can be written and nothing is lost. This can fail, for example because
    /// another program has the file open. It is then tried again later, and new versions of the file are written only
    /// after that.
    /// </summary>
    /// <returns>Whether there is a copy that can be read now.</returns>
    public bool SetAside(string path, string reason)
    {
        Finish();
        var full = GetFullPath(path);
        if (!Path.Exists(full))
            return false;
        try
        {
            var aside = FileChange.SetAside(full);
            _log?.Error($"{full} cannot be read and is kept as {aside}: {reason}");
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Error($"{full} cannot be read, and cannot be renamed yet ({problem.Message}): {reason}");
            var copy =
                HasCopy(full) && !IsChanging(full, out _)
                    ? new Lazy<byte[]>(() => File.ReadAllBytes(FileChange.GetCopyPath(full)))
                    : null;
            _changes.Value.Add(new(FileChangeKind.SetAside, full, copy));
            return copy is not null;
        }
        return File.Exists(full);
    }

    /// <summary>
    /// Finishes the changes of an earlier run that was killed, and deletes its unfinished files. Call this before
    /// reading anything, and only if no other run uses the folder.
    /// </summary>
    public void FinishInterruptedChanges()
    {
        var begun = Process.GetCurrentProcess().StartTime;
        try
        {
            _changes.Value.FinishInterruptedChanges();
            foreach (
                var path in Directory.EnumerateFiles(
                    Home,
                    "*" + FileReplacement.Extension,
                    new EnumerationOptions { RecurseSubdirectories = true }
                )
            )
                if (File.GetLastWriteTime(path) < begun)
                    File.Delete(path);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Warn(problem.Message);
        }
    }

    public void Dispose()
    {
        SaveRequested?.Invoke();
        if (_changes.IsValueCreated)
            _changes.Value.Dispose();
    }

    /// <summary>
    /// Restores a missing file from its copy and returns the content. Because <see cref="Delete"/> removes the copy
    /// first, a copy without its file means that the file was lost.
    /// </summary>
    private byte[] ReadCopy(string path)
    {
        var bytes = File.ReadAllBytes(FileChange.GetCopyPath(GetFullPath(path)));
        _log?.Warn($"{GetFullPath(path)} was missing and has been restored from its copy");
        try
        {
            Write(path, bytes);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Warn(problem.Message);
        }
        return bytes;
    }

    private bool IsChanging(string path, out Lazy<byte[]>? newBytes)
    {
        newBytes = null;
        return _changes.IsValueCreated && _changes.Value.IsChanging(GetFullPath(path), out newBytes);
    }

    /// <summary>
    /// Path of the file with unfinished changes. Does not use <see cref="Data"/>, because that would create the folder,
    /// and this path is needed in each frame.
    /// </summary>
    private string JournalPath => Path.Combine(DataFolder, "plan");
    private string DataFolder => Path.Combine(Home, "data");

    private string CreateDataFolder()
    {
        var folder = DataFolder;
        try
        {
            Directory.CreateDirectory(folder);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            _log?.Warn($"Nothing can be saved, because the folder {folder} cannot be created: {problem.Message}");
        }
        RestrictToOwner(folder);
        if (_isDefaultHome)
            RestrictToOwner(Home); // a folder that the user has chosen may be shared on purpose
        return folder;
    }

    /// <summary>
    /// Lets only the player's own account read the folder, because it contains for example the player's id. Some disks
    /// do not support this.
    /// </summary>
    private static void RestrictToOwner(string folder)
    {
        if (OperatingSystem.IsWindows())
            return;
        try
        {
            File.SetUnixFileMode(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { }
    }

    private string GetFullPath(string path) => Path.TrimEndingDirectorySeparator(Path.Combine(Data, path));

    private static string GetDefaultFolder()
    {
        var place = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData,
            Environment.SpecialFolderOption.DoNotVerify
        );
        return place.Length > 0 ? place : AppContext.BaseDirectory;
    }
}
