/*
 * Opens PlayerStore on folders whose files were damaged, blocked or made by hand, and checks which
 * rows are left and how many errors were reported. The store keeps its data in players.db and a
 * backup in players-copy.db. Most tests save rows with Keep, close the store, change a file, open
 * the store again and read with Kept. Closing comes first because the tests need complete files
 * that nothing else holds open. Each ServiceRun only provides a temporary folder here, and the
 * errors go to a list of the test, not to that of the run.
 */
using System.Globalization;
using Microsoft.Data.Sqlite;

namespace KivoChess.Service.Tests;

/// <summary>Checks that the data of players survives any damage and a full disk.</summary>
public sealed class PlayerStoreTests
{
    /// <summary>A store as players already have it. Stays as it is when the tables change.</summary>
    private const string EarlierStore = """
        create table stamps (pack text primary key, tag text not null, since integer not null) without rowid;
        create table awards (player text, id integer, obtained integer not null, number integer not null, primary key (player, id)) without rowid;
        create table cup_players (player text primary key, name text not null, zone integer not null, held integer not null) without rowid;
        create table cup_games (player text, time integer, week integer not null, score integer not null, trial integer not null, primary key (player, time)) without rowid;
        create table cup_strengths (player text, week integer, best integer not null, primary key (player, week)) without rowid;
        create table cup_missed (player text, week integer, primary key (player, week)) without rowid;
        insert into cup_players values ('early', 'Ada', 1, 116);
        """;

    /// <summary>
    /// The statements of the service list values in the order of the columns, so a column in another place would get
    /// the value of its neighbour.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("alter table cup_players drop column held;")]
    [InlineData("alter table stamps drop column since; alter table stamps drop column tag;")]
    [InlineData("drop table cup_missed;")]
    public void A_store_of_an_earlier_release_gets_the_missing_tables_and_columns(string missing)
    {
        // The create statements below fail if a table already exists, so the service must not have
        // created its tables in this folder by now.
        using var run = new ServiceRun();
        // Without pooling, the file is closed together with the connection, and the store can open
        // it alone.
        using (var earlier = new SqliteConnection($"Data Source={Path.Combine(run.Data, "players.db")};Pooling=false"))
        {
            earlier.Open();
            earlier.Execute(EarlierStore + missing);
        }
        List<Exception> problems = [];
        using var store = new PlayerStore(run.Data, problems.Add);
        using var empty = new PlayerStore(Path.Combine(run.Data, "new"), problems.Add);
        // Compares with a store made from nothing. The columns are listed by cid, so a column that
        // was merely added at the end of its table would show up as a difference if it belongs
        // elsewhere.
        Assert.Equal(Columns(empty), Columns(store));
        // The row of the player must still be there after the change, with its values in the right
        // columns.
        Assert.Equal(
            ["Ada 1"],
            store.InTransaction(work =>
                work.Read("select name, zone from cup_players", row => $"{row.GetString(0)} {row.GetInt32(1)}")
            )
        );
        // Writes three values by position, which works only if stamps has its three columns again.
        Keep(store, "pack");
        Assert.Equal(["pack"], Kept(store));
        // Bringing an earlier store up to date is not an error and must not be reported as one.
        Assert.Empty(problems);

        static List<string> Columns(PlayerStore store) =>
            store.InTransaction(work =>
                work.Read(
                    "select tables.name || ' ' || columns.name from sqlite_schema tables, pragma_table_info(tables.name) columns order by tables.name, cid",
                    row => row.GetString(0)
                )
            );
    }

    [Fact]
    public void A_damaged_store_is_renamed_and_reported_and_a_failed_transaction_writes_nothing()
    {
        using var run = new ServiceRun();
        var file = Path.Combine(run.Data, "players.db");
        // Plain text has no SQLite header, so the file cannot be opened as a database.
        File.WriteAllText(file, string.Create(CultureInfo.InvariantCulture, $"{new string('x', 5000)}"));
        List<Exception> problems = [];
        using var store = new PlayerStore(run.Data, problems.Add);
        Assert.Throws<InvalidOperationException>(() =>
            store.InTransaction(work =>
            {
                // The text contains SQL on purpose. It is passed as a parameter, so it must be
                // stored as a value and not be run.
                work.Write("insert into stamps values (?1, ?2, ?3)", "a'; drop table stamps; --", "tag", 5);
                // Thrown after the write, so the row exists inside the transaction and has to be
                // rolled back. The exception must also reach the caller.
                throw new InvalidOperationException();
            })
        );
        // The one report is for the damaged file. The exception of the callback is not reported as
        // well.
        Assert.Single(problems);
        Assert.True(File.Exists($"{file}.damaged1"));
        // Reading also shows that the table stamps exists in the store that replaced the damaged
        // one.
        Assert.Empty(Kept(store));
    }

    [Theory]
    [InlineData("empty")]
    [InlineData("half of it")]
    [InlineData("zeros in the middle")]
    [InlineData("an earlier one")]
    [InlineData("a folder")]
    [InlineData("only the copy")]
    public void The_data_of_players_survives_damage_to_one_of_the_two_files(string damage)
    {
        using var run = new ServiceRun();
        var file = Path.Combine(run.Data, "players.db");
        List<Exception> problems = [];
        // From here on both files hold "first" and "second", while these bytes hold only "first".
        var earlier = KeepTwo(run.Data, problems);
        var bytes = File.ReadAllBytes(file);
        switch (damage)
        {
            case "empty":
                bytes = [];
                break;
            case "half of it":
                bytes = bytes[..(bytes.Length / 2)];
                break;
            case "zeros in the middle":
                // Keeps the first and the last 4096 bytes, so the file still starts like a
                // database and has its full length.
                Array.Clear(bytes, 4096, bytes.Length - 8192);
                break;
            case "an earlier one":
                // This file is intact but lacks "second". The store has to notice that the backup
                // is newer, as no read error tells it.
                bytes = earlier;
                break;
            case "only the copy":
                // Damages the backup instead, by sending the bytes below to the other file.
                file = Path.Combine(run.Data, "players-copy.db");
                bytes = [1, 2, 3];
                break;
        }
        // The path must be free before a folder can take its place.
        File.Delete(file);
        if (damage == "a folder")
            Directory.CreateDirectory(file);
        else
            File.WriteAllBytes(file, bytes);

        // The second start checks that the first one repaired the files for good. It must find the
        // same rows and add no report.
        for (var start = 1; start <= 2; start++)
        {
            using var store = new PlayerStore(run.Data, problems.Add);
            Assert.Equal(["first", "second"], Kept(store));
        }
        // Counts the reports of both starts. Damage to the backup alone costs no data and is not
        // reported.
        Assert.Equal(damage == "only the copy" ? 0 : 1, problems.Count);
    }

    [Fact]
    public void If_the_backup_is_damaged_too_the_store_starts_empty_with_a_new_backup()
    {
        using var run = new ServiceRun();
        var files = new[] { "players.db", "players-copy.db" }.Select(name => Path.Combine(run.Data, name)).ToArray();
        List<Exception> problems = [];
        // Repeats the damage, so that each round also meets the files which the round before had
        // left behind.
        for (var day = 1; day <= 3; day++)
        {
            using (var store = new PlayerStore(run.Data, problems.Add))
                Keep(store, $"first of day {day}");
            foreach (var file in files)
            {
                // OpenWrite does not shorten the file, so its length stays and only the content
                // after the first page becomes zero.
                using var bytes = File.OpenWrite(file);
                bytes.Position = 4096; // the first page stays intact, so that the file can be opened
                bytes.Write(new byte[bytes.Length - 4096]);
            }
            using (var store = new PlayerStore(run.Data, problems.Add))
            {
                Assert.Empty(Kept(store));
                Keep(store, $"second of day {day}");
            }
            // One report a day, although both files are damaged. Opening the store undamaged the
            // next morning adds none.
            Assert.Equal(day, problems.Count);
            // Still a single file after three rounds, so renamed files do not pile up.
            Assert.Single(Directory.GetFiles(run.Data, "*.damaged*"));
        }
        // With the main file gone, the rows can only come from the backup. This shows that the
        // backup was made anew after the damage.
        File.Delete(files[0]);
        using var last = new PlayerStore(run.Data, problems.Add);
        Assert.Equal(["second of day 3"], Kept(last));
    }

    [Fact]
    public void A_store_that_cannot_be_written_works_in_memory_and_reports_one_error()
    {
        using var run = new ServiceRun();
        Directory.CreateDirectory(Path.Combine(run.Data, "players.db"));
        File.WriteAllText(Path.Combine(run.Data, "file"), "");
        // In the first folder the path of the database is taken by a folder. The second path is
        // itself a file, so no folder can be created there.
        foreach (var folder in new[] { run.Data, Path.Combine(run.Data, "file") })
        {
            // A new list for each case, because each must report exactly one error even though it
            // reads and writes several times.
            List<Exception> problems = [];
            using var store = new PlayerStore(folder, problems.Add);
            Keep(store, "pack");
            Assert.Equal(["pack"], Kept(store));
            Assert.Single(problems);
        }
    }

    /// <summary>
    /// Simulates a full disk, on which SQLite cannot even read in the usual way. After a kill, only the backup has all
    /// data. Later the disk has space again.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void No_data_is_lost_if_the_disk_refuses_writes_from_the_start(bool wasKilled)
    {
        using var run = new ServiceRun();
        var file = Path.Combine(run.Data, "players.db");
        List<Exception> problems = [];
        var earlier = KeepTwo(run.Data, problems);
        // Puts the main file back to the state with only "first", so "second" has to come from the
        // backup.
        if (wasKilled)
            File.WriteAllBytes(file, earlier);
        // SQLite needs a file of this name for its write-ahead log, and the folder blocks it.
        // Creating the folder would fail if a log were left, so the stores must be closed before.
        Directory.CreateDirectory(file + "-wal");

        using (var now = new PlayerStore(run.Data, problems.Add))
        {
            Keep(now, "third");
            Assert.Equal(["first", "second", "third"], Kept(now));
            Assert.Single(problems);
            // From now on the disk accepts writes again, while the first store is still open with
            // "third".
            Directory.Delete(file + "-wal");
            // This store is closed before the first one. When that one saves its rows, it must add
            // them and not replace the file, or the three packs written here would be lost.
            using var other = new PlayerStore(run.Data, problems.Add); // a second game with the same folder
            foreach (var pack in (string[])["by", "another", "game"])
                Keep(other, pack);
        }
        using var next = new PlayerStore(run.Data, problems.Add);
        Assert.Equal(["another", "by", "first", "game", "second", "third"], Kept(next));
    }

    [Fact]
    public void No_data_is_lost_if_the_disk_is_full_for_some_time()
    {
        using var run = new ServiceRun();
        List<Exception> problems = [];
        using (var store = new PlayerStore(run.Data, problems.Add))
        {
            Keep(store, "first");
            // The database cannot grow any more.
            store.InTransaction(work => work.Read("pragma max_page_count = 1", static _ => true));
            // SQLite does not shrink a database to the limit, it only stops its growth. About
            // 80,000 characters cannot fit into the free space that is left. The limit belongs to
            // the connection, so the next store does not have it.
            string[] more = [.. Enumerable.Range(0, 20).Select(number => $"{number} {new string('x', 4000)}")];
            foreach (var pack in more)
                Keep(store, pack);
            // "first" and the 20 large rows. Rows that no longer fit on the disk must be readable
            // at once, with one report for all of them.
            Assert.Equal(21, Kept(store).Count);
            Assert.Single(problems);
        }
        using var next = new PlayerStore(run.Data, problems.Add);
        Assert.Equal(21, Kept(next).Count);
    }

    /// <summary>Saves "first" and "second" in separate runs.</summary>
    /// <returns>The content of the file between the two runs.</returns>
    private static byte[] KeepTwo(string folder, List<Exception> problems)
    {
        using (var store = new PlayerStore(folder, problems.Add))
            Keep(store, "first");
        // Read between the two runs, while no store is open, so the bytes are a complete database.
        var earlier = File.ReadAllBytes(Path.Combine(folder, "players.db"));
        using (var store = new PlayerStore(folder, problems.Add))
            Keep(store, "second");
        return earlier;
    }

    /// <summary>Saves any value, because the store treats all data in the same way.</summary>
    private static void Keep(PlayerStore store, string pack) =>
        store.InTransaction(work => work.Write("insert into stamps values (?1, ?2, ?3)", pack, "tag", 5));

    /// <summary>
    /// Sorted by name, so expected lists are in alphabetical order and not in the order of saving.
    /// </summary>
    private static List<string> Kept(PlayerStore store) =>
        store.InTransaction(work => work.Read("select pack from stamps order by pack", row => row.GetString(0)));
}
