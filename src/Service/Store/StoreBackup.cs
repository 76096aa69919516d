using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// Keeps a second copy of the store, in case the first file is damaged. Both files count the transactions that changed
/// them, so that missing data is noticed.
/// </summary>
internal sealed class StoreBackup(string file)
{
    private const int Corrupt = 11;

    /// <summary>Counts a transaction. To be called within each transaction that changes something.</summary>
    public static void IncrementVersion(SqliteConnection store) =>
        store.ExecuteNumber($"pragma user_version = {Version(store) + 1}");

    /// <exception cref="SqliteException">The store is damaged, or has less data than the backup.</exception>
    public void ThrowIfDamagedOrOutdated(SqliteConnection store)
    {
        if (!IsIntact(store))
            throw new SqliteException("The database of players is damaged", Corrupt);
        if (Version(store) < ReadVersion())
            throw new SqliteException("The database of players has less data than its backup", Corrupt);
    }

    /// <summary>
    /// Copies the store to the backup. Errors are ignored, because an older backup is better than none.
    /// </summary>
    public void Update(SqliteConnection store)
    {
        try
        {
            using var copy = Open(SqliteOpenMode.ReadWriteCreate);
            store.BackupDatabase(copy);
        }
        catch (SqliteException) { }
    }

    /// <summary>Copies the backup to <paramref name="path"/>. Returns false if there is no usable backup.</summary>
    public bool TryRestoreTo(string path)
    {
        if (ReadVersion() == 0)
            return false;
        try
        {
            File.Copy(file, path, overwrite: true);
        }
        catch
        {
            File.Delete(path);
            throw;
        }
        return true;
    }

    /// <summary>
    /// Copies the data of a file into <paramref name="store"/> if the file is newer. Does nothing if the file cannot be
    /// read.
    /// </summary>
    public static void LoadIfNewer(SqliteConnection store, string file)
    {
        try
        {
            // Opened as immutable, because SQLite would otherwise create files next to it, which fails if the disk is
            // full.
            using var kept = Open(
                new Uri(Path.GetFullPath(file)).AbsoluteUri + "?immutable=1",
                SqliteOpenMode.ReadOnly
            );
            if (IsIntact(kept) && Version(kept) > Version(store))
                kept.BackupDatabase(store);
        }
        catch (SqliteException) { }
    }

    private static bool IsIntact(SqliteConnection store) =>
        store.ExecuteNumber("select count(*) from pragma_quick_check where quick_check <> 'ok'") == 0;

    private static long Version(SqliteConnection store) => store.ExecuteNumber("pragma user_version");

    /// <summary>
    /// Returns the number of transactions in the backup, or 0 if it is missing or damaged. A damaged backup is deleted,
    /// because SQLite cannot overwrite it.
    /// </summary>
    private long ReadVersion()
    {
        if (!File.Exists(file))
            return 0;
        try
        {
            using var copy = Open(SqliteOpenMode.ReadWrite);
            if (IsIntact(copy))
                return Version(copy);
        }
        catch (SqliteException trouble)
        {
            if (!trouble.IsDamage)
                return 0; // the backup is not deleted, because another process may be using it
        }
        PlayerStore.Delete(file);
        return 0;
    }

    private SqliteConnection Open(SqliteOpenMode mode) => Open(file, mode);

    private static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
        var connection = new SqliteConnection(
            new SqliteConnectionStringBuilder
            {
                DataSource = file,
                Mode = mode,
                Pooling = false,
            }.ToString()
        );
        try
        {
            connection.Open();
        }
        catch
        {
            connection.Dispose();
            throw;
        }
        return connection;
    }
}

internal static class SqliteExtensions
{
    private const int Corrupt = 11;
    private const int NotADatabase = 26;

    extension(SqliteException problem)
    {
        public bool IsDamage => problem.SqliteErrorCode is Corrupt or NotADatabase;
    }

    public static void Execute(this SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }

    /// <summary>Runs a command and returns the first value of its result, or 0 if there is none.</summary>
    public static long ExecuteNumber(this SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar() is long number ? number : 0;
    }
}
