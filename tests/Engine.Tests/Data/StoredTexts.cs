/*
 * Tests world.Store through complete runs of a world on the same home folder. Each call of Run
 * builds a world, plays some steps and disposes it, so the next call sees only what reached the
 * disk. The log lines of all runs of a test gather in one list, which shows whether a problem was
 * reported once, repeatedly or not at all.
 */
namespace KivoChess.Engine.Tests.Data;

public sealed class StoredTexts : IDisposable
{
    private readonly TemporaryHome _home = new();
    private readonly List<LogLine> _log = [];

    public void Dispose() => _home.Dispose();

    [Fact]
    public void Texts_survive_a_restart_and_are_written_after_a_frame_that_changed_them()
    {
        Run(world =>
        {
            world.Store.Set("empty", "");
            world.Store.Set("odd \"key\"\n", "{\"a\":[1,2]} \u2654 \U0001F600");
            world.Store.Set("gone", "x");
            world.Store.Set("gone", null);
            world.Frame();
            world.Files.Finish();
            var written = File.GetLastWriteTimeUtc(StoreFile);
            // Dating the file back makes a further write visible. Setting the same text again must
            // not cause one, so the old date has to survive the frame.
            File.SetLastWriteTimeUtc(StoreFile, written.AddDays(-1));
            world.Store.Set("empty", "");
            world.Frame();
            world.Files.Finish();
            Assert.Equal(written.AddDays(-1), File.GetLastWriteTimeUtc(StoreFile));
        });
        Run(world =>
        {
            Assert.Equal((true, ""), (world.Store.Has("empty"), world.Store.Get("empty")));
            Assert.Equal("{\"a\":[1,2]} \u2654 \U0001F600", world.Store.Get("odd \"key\"\n"));
            Assert.Equal((false, null), (world.Store.Has("gone"), world.Store.Get("gone")));
            // No frame follows, so the removal must reach the disk when the world is disposed.
            world.Store.Clear();
        });
        Run(world => Assert.False(world.Store.Has("empty")));
        Assert.Empty(_log);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"a\":\"half a fi")]
    [InlineData("\0\0\0\0\0\0\0\0")]
    [InlineData("[\"no\",\"keys\"]")]
    [InlineData("{\"a\":{\"not\":\"text\"}}")]
    public void A_damaged_store_is_kept_aside_and_reported_once(string damaged)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(StoreFile)!);
        // The first name is already in use, so the damaged file must get the next number and leave
        // this one alone.
        File.WriteAllText(StoreFile + ".damaged1", "an earlier one");
        File.WriteAllText(StoreFile, damaged);
        Run(world =>
        {
            Assert.Null(world.Store.Get("a"));
            world.Store.Set("b", "new");
        });
        Run(world => Assert.Equal("new", world.Store.Get("b")));
        Assert.Equal(damaged, File.ReadAllText(StoreFile + ".damaged2"));
        // The list covers both runs, so the second one must not have reported the damage again.
        Assert.Contains(StoreFile + ".damaged2", Assert.Single(_log).Text);
    }

    private string StoreFile => Path.Combine(_home.Path, "data", "store.json");

    private void Run(Action<World> play)
    {
        using var world = new World(new() { Home = _home.Path });
        world.Log.Written += _log.Add;
        // Accesses the store once the log is being listened to, so that damage found by this
        // access is recorded.
        _ = world.Store.Has("");
        play(world);
    }
}
