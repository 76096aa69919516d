namespace KivoChess.Service;

/// <summary>
/// The tables of <see cref="PlayerStore"/>. Times are whole seconds since 1970 in UTC. A new value needs a table of its
/// own and never a new column, because a store that exists already keeps its tables as they are.
/// </summary>
internal static class Tables
{
    public const string CreateSql = """
        create table if not exists stamps (pack text primary key, tag text not null, since integer not null) without rowid;
        create table if not exists awards (player text, id integer, obtained integer not null, number integer not null, primary key (player, id)) without rowid;
        create table if not exists cup_players (player text primary key, name text not null, zone integer not null, held integer not null) without rowid;
        create table if not exists cup_games (player text, time integer, week integer not null, score integer not null, trial integer not null, primary key (player, time)) without rowid;
        create table if not exists cup_strengths (player text, week integer, best integer not null, primary key (player, week)) without rowid;
        create table if not exists cup_missed (player text, week integer, primary key (player, week)) without rowid;
        """;
}
