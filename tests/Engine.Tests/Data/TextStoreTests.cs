/*
 * Tests TextStore, partly through complete runs of a world and partly on stores made directly over
 * its Files. Each call of Run disposes its world, so the next one depends on what is on the disk,
 * and the log lines of all runs gather in one list. Further tests cover the copy from which a lost
 * file is restored, and its counterpart in Files: what was deleted on purpose must stay deleted,
 * and damaged files must not pile up.
 */
namespace KivoChess.Engine.Tests.Data;

public sealed class TextStoreTests : IDisposable
{
    private readonly TemporaryHome _home = new();
    private readonly List<LogLine> _log = [];

    public void Dispose() => _home.Dispose();

    [Fact]
    public void Texts_survive_a_restart_and_are_written_after_a_frame_that_changed_them()
    {
        Run(world =>
        {
            world.TextStore.Set("empty", "");
            world.TextStore.Set("odd \"key\"\n", "{\"a\":[1,2]} \u2654 \U0001F600");
            world.TextStore.Set("gone", "x");
            world.TextStore.Set("gone", null);
            world.Frame();
            world.Files.Finish();
            var written = File.GetLastWriteTimeUtc(StoreFile);
            // Moves the date back by a day, so that any further write would show. Setting "empty"
            // to the text it already has must leave the file untouched.
            File.SetLastWriteTimeUtc(StoreFile, written.AddDays(-1));
            world.TextStore.Set("empty", "");
            world.Frame();
            world.Files.Finish();
            Assert.Equal(written.AddDays(-1), File.GetLastWriteTimeUtc(StoreFile));
        });
        Run(world =>
        {
            Assert.Equal((true, ""), (world.TextStore.Has("empty"), world.TextStore.Get("empty")));
            Assert.Equal("{\"a\":[1,2]} \u2654 \U0001F600", world.TextStore.Get("odd \"key\"\n"));
            Assert.Equal((false, null), (world.TextStore.Has("gone"), world.TextStore.Get("gone")));
            // Nothing runs after this but the disposal of the world, which must be enough to save
            // the removal.
            world.TextStore.Clear();
        });
        Run(world => Assert.False(world.TextStore.Has("empty")));
        Assert.Empty(_log);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"a\":\"half a fi")]
    [InlineData("\0\0\0\0\0\0\0\0")]
    [InlineData("[\"no\",\"keys\"]")]
    [InlineData("{\"a\":{\"not\":\"text\"}}")]
    public void A_damaged_store_is_kept_under_another_name_and_reported_once(string damaged)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(StoreFile)!);
        // Occupies the first number, so the damaged file has to move to ".damaged2" without
        // replacing this one.
        File.WriteAllText(StoreFile + ".damaged1", "an earlier one");
        File.WriteAllText(StoreFile, damaged);
        Run(world =>
        {
            Assert.Null(world.TextStore.Get("a"));
            world.TextStore.Set("b", "new");
        });
        Run(world => Assert.Equal("new", world.TextStore.Get("b")));
        Assert.Equal(damaged, File.ReadAllText(StoreFile + ".damaged2"));
        // A single line for two runs: the second run finds a sound file and has nothing to report.
        Assert.Contains(StoreFile + ".damaged2", Assert.Single(_log).Text);
    }

    /// <summary>The copy must contain the latest texts, because older ones would be as bad as none.</summary>
    [Theory]
    [InlineData("missing")]
    [InlineData("damaged")]
    [InlineData("damaged and held open")]
    public void Texts_of_a_lost_file_are_restored_from_its_copy(string how)
    {
        // A damaged file with such a long name cannot be renamed, so it stays in its place.
        var name = how == "damaged and held open" ? new string('x', 247) : "texts.json";
        // The long name has 247 characters, and ".damaged1" would make it 256, one more than the
        // 255 that common file systems allow.
        var file = Path.Combine(_home.Path, "data", name);
        // Flush writes the store within this run, and disposing the world ends the run before the
        // file is removed or spoilt.
        Run(world => Write(new(world.Files, name), "a", "1"));
        if (how == "missing")
            File.Delete(file);
        else
            File.WriteAllText(file, "{");
        Run(world =>
        {
            var store = new TextStore(world.Files, name);
            Assert.Equal("1", store.Get("a"));
            Write(store, "b", "2");
            // New stores have nothing in memory, so they show what was really saved. The text from
            // the copy and the new one must both be there, even where the damaged file could not
            // be moved away.
            Assert.Equal(
                ("1", "2"),
                (new TextStore(world.Files, name).Get("a"), new TextStore(world.Files, name).Get("b"))
            );
        });

        static void Write(TextStore store, string key, string text)
        {
            store.Set(key, text);
            store.Flush();
        }
    }

    [Fact]
    public void Deleted_files_are_not_restored_and_only_the_last_damaged_ones_are_kept()
    {
        using var files = new Files(_home.Path);
        // Both ways of deleting must count as intended. If the copy stayed in use, the file would
        // seem lost and come back.
        foreach (var delete in (Action<string>[])[files.Delete, files.DeleteSoon])
        {
            files.WriteSoon("file", [1]);
            files.Finish();
            delete("file");
            files.Finish();
            Assert.Equal((false, null), (files.Exists("file"), files.Read("file")));
        }
        for (byte version = 1; version <= 4; version++)
        {
            files.Write("file", [version]);
            // Gives the four versions increasing dates, because files written this quickly could
            // otherwise have the same one.
            File.SetLastWriteTimeUtc(Path.Combine(files.Data, "file"), new(2026, 1, version));
            files.SetAside("file", "it is old");
        }
        // Versions 1 and 2 are gone and the two newest remain. Sorting by name makes the order
        // certain, since GetFiles promises none.
        Assert.Equal(
            [
                [3],
                [4],
            ],
            Directory.GetFiles(files.Data).Order().Select(File.ReadAllBytes)
        );
    }

    private string StoreFile => Path.Combine(_home.Path, "data", "store.json");

    private void Run(Action<World> play)
    {
        using var world = new World(new() { Home = _home.Path });
        world.Log.Written += _log.Add;
        // This first access comes after the log handler is attached, so a report about a damaged
        // file is not missed.
        _ = world.TextStore.Has("");
        play(world);
    }
}
