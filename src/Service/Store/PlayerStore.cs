using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// What players did, and all that cannot be worked out again from the date. Opened by the first who needs it. Callable from any thread.
/// </summary>
internal sealed class PlayerStore(string folder, Action<Exception> problem) : IDisposable
{
    private const string FileName = "players.db", BackupName = "players-copy.db", NewSuffix = ".new";
    /// <summary>No right to it, a failing or full disk, something else in its place.</summary>
    private static readonly int[] _unavailableCodes = [3, 8, 10, 13, 14];

    private readonly Lock _lock = new();
    private readonly List<(string Sql, object[] Values)> _unsavedWrites = [];      // what only memory knows
    private SqliteConnection? _connection;
    private StoreBackup? _backup;

    /// <summary>One piece of work, done whole or not at all, while nobody else reads or writes.</summary>
    public T InTransaction<T>(Func<StoreTransaction, T> work)
    {
        lock (_lock)
        {
            _connection ??= Open();
            try { return InTransaction(_connection, work); }
            catch (SqliteException trouble) when (IsOnDisk && IsUnavailable(trouble))
            {
                _connection = SwitchToMemory(_connection, trouble);
                return InTransaction(_connection, work);
            }
        }
    }

    public void InTransaction(Action<StoreTransaction> work) => InTransaction(store =>
    {
        work(store);
        return true;
    });

    public void Dispose()
    {
        lock (_lock)
        {
            if (_unsavedWrites.Count > 0) TryReturnToDisk();
            _connection?.Dispose();
        }
    }

    private bool IsOnDisk => _backup is not null;

    private T InTransaction<T>(SqliteConnection store, Func<StoreTransaction, T> work)
    {
        var before = store.ExecuteNumber("select total_changes()");
        List<(string, object[])> written = [];
        T result;
        using (var transaction = store.BeginTransaction())
        {
            result = work(new(store, transaction, written));
            if (store.ExecuteNumber("select total_changes()") == before) return result;
            StoreBackup.IncrementVersion(store);
            transaction.Commit();
        }
        if (IsOnDisk) _backup!.Update(store);
        else
        {
            _unsavedWrites.AddRange(written);
            TryReturnToDisk();
        }
        return result;
    }

    /// <summary>The disk takes nothing any more. It may do so again while the game runs; until then memory knows all that it knew.</summary>
    private SqliteConnection SwitchToMemory(SqliteConnection file, SqliteException trouble)
    {
        problem(trouble);
        var memory = Connect(":memory:", FileName, BackupName);
        try { file.BackupDatabase(memory); }
        catch (SqliteException) { }     // a disk that fails altogether
        file.Dispose();
        _backup = null;
        return memory;
    }

    /// <summary>
    /// Does once more on the disk what only memory knows, as soon as that is possible. There may be more than memory could read or has heard of: the last work
    /// of a game that was killed, or that of another one.
    /// </summary>
    private void TryReturnToDisk()
    {
        SqliteConnection? file = null;
        try
        {
            file = OpenFile();
            using (var transaction = file.BeginTransaction())
            {
                foreach (var (sql, values) in _unsavedWrites) new StoreTransaction(file, transaction).Write(sql, values);
                StoreBackup.IncrementVersion(file);
                transaction.Commit();
            }
            _unsavedWrites.Clear();
            _backup!.Update(file);
            _connection!.Dispose();
            _connection = file;
        }
        catch (Exception trouble) when (trouble is SqliteException or IOException or UnauthorizedAccessException)
        {
            file?.Dispose();
            _backup = null;
        }
    }

    private static bool IsUnavailable(Exception trouble) =>
        trouble is IOException or UnauthorizedAccessException || trouble is SqliteException { SqliteErrorCode: var code } && _unavailableCodes.Contains(code);

    /// <summary>Where nothing can be kept, as on a full disk, what players do is known until that changes, beside all that they did before.</summary>
    private SqliteConnection Open()
    {
        try { return OpenFile(); }
        catch (Exception trouble) when (IsUnavailable(trouble))
        {
            problem(trouble);
            return Connect(":memory:", FileName, BackupName);
        }
    }

    private SqliteConnection OpenFile()
    {
        // What players did is nobody else's business on this machine.
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        var file = Path.Combine(folder, FileName);
        var copy = new StoreBackup(Path.Combine(folder, BackupName));
        SqliteConnection? connection = null;
        try
        {
            connection = Connect(file);
            copy.Check(connection);
        }
        catch (SqliteException damage) when (damage.IsDamage || Directory.Exists(file))
        {
            problem(damage);
            connection?.Dispose();
            var isCopied = copy.TryRestoreTo(file + NewSuffix);      // before anything is moved: a full disk takes no copy
            MoveDamagedFile(file);
            if (isCopied) File.Move(file + NewSuffix, file);
            connection = Connect(file);
        }
        _backup = copy;
        return connection;
    }

    /// <summary>Of files only the last one is kept.</summary>
    private static void MoveDamagedFile(string file)
    {
        var names = Enumerable.Range(1, int.MaxValue).Select(number => $"{file}.damaged{number}").Where(static name => !Directory.Exists(name));
        if (Directory.Exists(file)) Directory.Move(file, names.First(static name => !File.Exists(name)));
        else File.Move(file, names.First(), overwrite: true);
        Delete(file);
    }

    /// <summary>With what lies beside it, which would be taken for a part of the next one.</summary>
    public static void Delete(string file) => Array.ForEach([file, file + "-wal", file + "-shm"], File.Delete);

    /// <param name="sources">What it begins with, in our folder: whichever has more.</param>
    private SqliteConnection Connect(string file, params ReadOnlySpan<string> sources)
    {
        // Kept open for the whole run, so a pool would only hold the file longer than we do.
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());
        try
        {
            connection.Open();
            foreach (var name in sources) StoreBackup.LoadIfNewer(connection, Path.Combine(folder, name));
            // Readers and a second game on the same folder need not wait for the writer. A crash of the machine may cost the last moment, never the file.
            connection.ExecuteNumber("pragma journal_mode = wal");      // by itself: what follows an answer in the same command fails silently
            using var command = connection.CreateCommand();
            command.CommandText = $"pragma synchronous = normal; {Tables.CreateSql}";
            command.ExecuteNonQuery();
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }
}
