using Microsoft.Data.Sqlite;

namespace KivoChess.Service;

/// <summary>
/// The tables of <see cref="PlayerStore"/>. Times are whole seconds since 1970 in UTC. New tables and columns are added
/// to a store that exists already. A new column has to be the last one of its table, because the statements that insert
/// rows do not name the columns.
/// </summary>
internal static class Tables
{
    private const string CreateSql = """
        create table if not exists stamps (pack text primary key, tag text not null, since integer not null) without rowid;
        create table if not exists awards (player text, id integer, obtained integer not null, number integer not null, primary key (player, id)) without rowid;
        create table if not exists cup_players (player text primary key, name text not null, zone integer not null, held integer not null) without rowid;
        create table if not exists cup_games (player text, time integer, week integer not null, score integer not null, trial integer not null, primary key (player, time)) without rowid;
        create table if not exists cup_strengths (player text, week integer, best integer not null, primary key (player, week)) without rowid;
        create table if not exists cup_missed (player text, week integer, primary key (player, week)) without rowid;
        """;

    /// <param name="Definition">Type and default value, as needed to add the column to a table with rows.</param>
    private sealed record Column(string Table, string Name, string Definition);

    /// <summary>Creates the tables and columns that the store does not have yet.</summary>
    public static void CreateMissing(SqliteConnection store)
    {
        store.Execute(CreateSql);
        using var complete = new SqliteConnection("Data Source=:memory:");
        complete.Open();
        complete.Execute(CreateSql);
        var existing = ReadColumns(store).Select(column => (column.Table, column.Name)).ToHashSet();
        foreach (var column in ReadColumns(complete).Where(column => !existing.Contains((column.Table, column.Name))))
            store.Execute($"alter table {column.Table} add column {column.Name} {column.Definition}");
    }

    private static List<Column> ReadColumns(SqliteConnection store)
    {
        using var command = store.CreateCommand();
        command.CommandText = """
            select tables.name, columns.name, columns.type, "notnull", dflt_value
            from sqlite_schema tables, pragma_table_info(tables.name) columns
            where tables.type = 'table'
            order by tables.name, cid
            """;
        using var reader = command.ExecuteReader();
        List<Column> columns = [];
        while (reader.Read())
        {
            var type = reader.GetString(2);
            var isRequired = reader.GetBoolean(3);
            var value = reader.IsDBNull(4) ? GetEmptyValue(type, isRequired) : reader.GetString(4);
            var definition = $"{type} {(isRequired ? "not null" : "")} default {value}";
            columns.Add(new(reader.GetString(0), reader.GetString(1), definition));
        }
        return columns;
    }

    private static string GetEmptyValue(string type, bool isRequired)
    {
        if (!isRequired)
            return "null";
        return type == "TEXT" ? "''" : "0";
    }
}
