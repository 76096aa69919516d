using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// Saves everything that the service cannot compute again, such as the games and awards of players. The file is opened
/// on first use. Callable from any thread.
/// </summary>
internal sealed class PlayerStore(string folder, Action<Exception> problem) : IDisposable
{
    private const string FileName = "players.db";
    private const string BackupName = "players-copy.db";
    private const string NewSuffix = ".new";

    /// <summary>
    /// SQLite's error codes for a missing permission, a failing or full disk, and a file that cannot be opened.
    /// </summary>
    private static readonly int[] _unavailableCodes = [3, 8, 10, 13, 14];

    private readonly Lock _lock = new();
    private readonly List<(string Sql, object[] Values)> _unsavedWrites = []; // writes that are only in memory so far
    private SqliteConnection? _connection;
    private StoreBackup? _backup;

    /// <summary>Runs <paramref name="work"/> in a transaction, while no other thread reads or writes.</summary>
    public T InTransaction<T>(Func<StoreTransaction, T> work)
    {
        lock (_lock)
        {
            _connection ??= Open();
            try
            {
                return InTransaction(_connection, work);
            }
            catch (SqliteException trouble) when (IsOnDisk && IsUnavailable(trouble))
            {
                _connection = SwitchToMemory(_connection, trouble);
                return InTransaction(_connection, work);
            }
        }
    }

    public void InTransaction(Action<StoreTransaction> work) =>
        InTransaction(store =>
        {
            work(store);
            return true;
        });

    public void Dispose()
    {
        lock (_lock)
        {
            if (_unsavedWrites.Count > 0)
                TryReturnToDisk();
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
            if (store.ExecuteNumber("select total_changes()") == before)
                return result;
            StoreBackup.IncrementVersion(store);
            transaction.Commit();
        }
        if (IsOnDisk)
            _backup!.Update(store);
        else
        {
            _unsavedWrites.AddRange(written);
            TryReturnToDisk();
        }
        return result;
    }

    /// <summary>
    /// Continues in memory with a copy of the store, because the disk refuses to save. <see cref="TryReturnToDisk"/>
    /// saves the new data once that is possible again.
    /// </summary>
    private SqliteConnection SwitchToMemory(SqliteConnection file, SqliteException trouble)
    {
        problem(trouble);
        var memory = Connect(":memory:", FileName, BackupName);
        try
        {
            file.BackupDatabase(memory);
        }
        catch (SqliteException) { } // the store in memory then contains only the data that `Connect` has loaded
        file.Dispose();
        _backup = null;
        return memory;
    }

    /// <summary>
    /// Repeats the unsaved writes on the disk, if it can be written again. The file is not simply replaced by the copy
    /// in memory, because it may have more data: the last writes of a process that was killed, or those of another
    /// running process.
    /// </summary>
    private void TryReturnToDisk()
    {
        SqliteConnection? file = null;
        try
        {
            file = OpenFile();
            using (var transaction = file.BeginTransaction())
            {
                foreach (var (sql, values) in _unsavedWrites)
                    new StoreTransaction(file, transaction).Write(sql, values);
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
        trouble is IOException or UnauthorizedAccessException
        || trouble is SqliteException { SqliteErrorCode: var code } && _unavailableCodes.Contains(code);

    /// <summary>Opens the store on the disk, or a copy in memory if the disk cannot be written.</summary>
    private SqliteConnection Open()
    {
        try
        {
            return OpenFile();
        }
        catch (Exception trouble) when (IsUnavailable(trouble))
        {
            problem(trouble);
            return Connect(":memory:", FileName, BackupName);
        }
    }

    private SqliteConnection OpenFile()
    {
        // Other users of this machine must not read the data of players.
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(
                folder,
                UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute
            );
        var file = Path.Combine(folder, FileName);
        var copy = new StoreBackup(Path.Combine(folder, BackupName));
        SqliteConnection? connection = null;
        try
        {
            connection = Connect(file);
            copy.ThrowIfDamagedOrOutdated(connection);
        }
        catch (SqliteException damage) when (damage.IsDamage || Directory.Exists(file))
        {
            problem(damage);
            connection?.Dispose();
            // The backup is copied before the damaged file is moved, because copying fails if the disk is full.
            var isCopied = copy.TryRestoreTo(file + NewSuffix);
            MoveDamagedFile(file);
            if (isCopied)
                File.Move(file + NewSuffix, file);
            connection = Connect(file);
        }
        _backup = copy;
        return connection;
    }

    /// <summary>
    /// Renames a damaged file, and replaces one that was renamed earlier. If there is a folder in place of the file,
    /// renames the folder, but never replaces another one.
    /// </summary>
    private static void MoveDamagedFile(string file)
    {
        var names = Enumerable
            .Range(1, int.MaxValue)
            .Select(number => $"{file}.damaged{number}")
            .Where(static name => !Directory.Exists(name));
        if (Directory.Exists(file))
            Directory.Move(file, names.First(static name => !File.Exists(name)));
        else
            File.Move(file, names.First(), overwrite: true);
        Delete(file);
    }

    /// <summary>
    /// Deletes a database with its journal files. SQLite would otherwise use them for the next database of the same
    /// name.
    /// </summary>
    public static void Delete(string file) => Array.ForEach([file, file + "-wal", file + "-shm"], File.Delete);

    /// <param name="sources">
    /// Files in the store's folder. The new connection starts with the data of the newest.
    /// </param>
    private SqliteConnection Connect(string file, params ReadOnlySpan<string> sources)
    {
        // A pool would keep the file open after this connection is closed.
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString()
        );
        try
        {
            connection.Open();
            foreach (var name in sources)
                StoreBackup.LoadIfNewer(connection, Path.Combine(folder, name));
            // In this mode readers and a second game on the same folder need not wait for the writer. A crash of the
            // machine can lose the last writes, but does not damage the file.
            // In a separate command, because SQLite does not report errors after the first result of a command.
            connection.ExecuteNumber("pragma journal_mode = wal");
            connection.Execute("pragma synchronous = normal");
            Tables.CreateMissing(connection);
            return connection;
        }
        catch
        {
            connection.Dispose();
            throw;
        }
    }
}
