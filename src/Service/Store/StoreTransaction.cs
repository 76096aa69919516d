using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// Reads and writes within a transaction. Values are passed as parameters ?1, ?2 and so on, so that text from a client
/// is never part of the SQL.
/// </summary>
/// <param name="writeLog">Gets a copy of all writes, so that they can be repeated on another connection.</param>
internal readonly struct StoreTransaction(
    SqliteConnection connection,
    SqliteTransaction transaction,
    List<(string Sql, object[] Values)>? writeLog = null
)
{
    /// <returns>Number of changed rows.</returns>
    public int Write(string sql, params ReadOnlySpan<object> values)
    {
        writeLog?.Add((sql, values.ToArray()));
        using var command = CreateCommand(sql, values);
        return command.ExecuteNonQuery();
    }

    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> row, params ReadOnlySpan<object> values)
    {
        using var command = CreateCommand(sql, values);
        using var reader = command.ExecuteReader();
        List<T> rows = [];
        while (reader.Read())
            rows.Add(row(reader));
        return rows;
    }

    private SqliteCommand CreateCommand(string sql, ReadOnlySpan<object> values)
    {
        var command = connection.CreateCommand();
        command.CommandText = sql;
        command.Transaction = transaction;
        for (var i = 0; i < values.Length; i++)
            command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }
}
