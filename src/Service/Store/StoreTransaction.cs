using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// Reads and writes within one piece of work. Values stand in the SQL as ?1, ?2 and so on: what a client sends is never part of the text.
/// </summary>
/// <param name="writeLog">Gets all that is written, so that it can be done once more elsewhere.</param>
internal readonly struct StoreTransaction(SqliteConnection connection, SqliteTransaction transaction, List<(string Sql, object[] Values)>? writeLog = null)
{
    /// <returns>How many rows it changed.</returns>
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
        while (reader.Read()) rows.Add(row(reader));
        return rows;
    }

    private SqliteCommand CreateCommand(string sql, ReadOnlySpan<object> values)
    {
        var command = connection.CreateCommand();
        (command.CommandText, command.Transaction) = (sql, transaction);
        for (var i = 0; i < values.Length; i++) command.Parameters.AddWithValue($"?{i + 1}", values[i]);
        return command;
    }
}
