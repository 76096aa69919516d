using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// What players did, once more, for the day on which the first file is damaged. Both count the pieces of work that changed them, so that one
/// which has lost something is known.
/// </summary>
internal sealed class StoreBackup(string file)
{
    private const int Corrupt = 11;

    /// <summary>Part of each piece of work that changes something.</summary>
    public static void IncrementVersion(SqliteConnection store) => store.ExecuteNumber($"pragma user_version = {Version(store) + 1}");

    /// <exception cref="SqliteException">The store is damaged, or has less than the copy.</exception>
    public void Check(SqliteConnection store)
    {
        if (!IsIntact(store)) throw new SqliteException("The store is damaged", Corrupt);
        if (Version(store) < ReadVersion()) throw new SqliteException("Some of what players did is missing", Corrupt);
    }

    /// <summary>An older copy is better than none, so nothing happens where the disk refuses.</summary>
    public void Update(SqliteConnection store)
    {
        try
        {
            using var copy = Open(SqliteOpenMode.ReadWriteCreate);
            store.BackupDatabase(copy);
        }
        catch (SqliteException) { }
    }

    /// <summary>False if it is no good.</summary>
    public bool TryRestoreTo(string path)
    {
        if (ReadVersion() == 0) return false;
        try { File.Copy(file, path, overwrite: true); }
        catch
        {
            File.Delete(path);
            throw;
        }
        return true;
    }

    /// <summary>Takes over what the file holds, if that is more. Nothing happens where it cannot be read.</summary>
    public static void LoadIfNewer(SqliteConnection store, string file)
    {
        try
        {
            // As one that never changes: whoever else reads it would have to write beside it, and a full disk takes nothing.
            using var kept = Open(new Uri(Path.GetFullPath(file)).AbsoluteUri + "?immutable=1", SqliteOpenMode.ReadOnly);
            if (IsIntact(kept) && Version(kept) > Version(store)) kept.BackupDatabase(store);
        }
        catch (SqliteException) { }
    }

    private static bool IsIntact(SqliteConnection store) => store.ExecuteNumber("select count(*) from pragma_quick_check where quick_check <> 'ok'") == 0;
    private static long Version(SqliteConnection store) => store.ExecuteNumber("pragma user_version");

    /// <summary>0 for one that is missing or damaged. Nothing can be written over a damaged one, so that goes away.</summary>
    private long ReadVersion()
    {
        if (!File.Exists(file)) return 0;
        try
        {
            using var copy = Open(SqliteOpenMode.ReadWrite);
            if (IsIntact(copy)) return Version(copy);
        }
        catch (SqliteException trouble)
        {
            if (!trouble.IsDamage) return 0;        // somebody else may be writing it
        }
        PlayerStore.Delete(file);
        return 0;
    }

    private SqliteConnection Open(SqliteOpenMode mode) => Open(file, mode);

    private static SqliteConnection Open(string file, SqliteOpenMode mode)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Mode = mode, Pooling = false }.ToString());
        try { connection.Open(); }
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
    private const int Corrupt = 11, NotADatabase = 26;

    extension(SqliteException problem)
    {
        public bool IsDamage => problem.SqliteErrorCode is Corrupt or NotADatabase;
    }

    /// <summary>The first value of the answer, 0 without one.</summary>
    public static long ExecuteNumber(this SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        return command.ExecuteScalar() is long number ? number : 0;
    }
}
