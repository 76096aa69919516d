/*
 * Tests the stores that keep data in files, with a temporary folder as their root. The first half
 * covers FileBinaryDataProvider, which turns a key into a path and handles whole blocks of bytes;
 * the second half covers the typed providers that Open creates and an encrypting layer over one of
 * them. One test runs SavingProcess as a separate program, kills it and reads what it left through
 * SavingProcess.Store. xUnit creates a new instance of the class for each test case, so cases
 * don't share _home or _files.
 */
using KivoChess.Formats.Tests;
using System.Diagnostics;
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Core.Tests;

public sealed class FileStoreTests : IDisposable
{
    private readonly TempFolder _home = new();
    private readonly Files _files;

    public FileStoreTests() => _files = new Files(_home.Path);

    public void Dispose() => _home.Dispose();

    [Fact]
    public void Killing_the_game_while_it_saves_never_loses_the_last_good_record()
    {
        // The rounds wait for saves 20, 27, 34, 41 and 48, so that the kill comes at different
        // points of the work.
        for (int kill = 0; kill < 5; kill++)
        {
            int last = 0;
            using var home = new TempFolder();
            using var game = Process.Start(new ProcessStartInfo("dotnet", [typeof(SavingProcess).Assembly.Location, home.Path])
            {
                RedirectStandardOutput = true,
            })!;
            // The program prints a number only after SaveData has succeeded, so last is a save
            // known to be complete. If the program ends early, ReadLine returns null and int.Parse
            // throws, so the loop can't hang.
            while (last < 20 + 7 * kill)
                last = int.Parse(game.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
            game.Kill();
            // Kill only requests the end. Without this wait the program could still be writing
            // while the record is read.
            game.WaitForExit();

            Assert.True(SavingProcess.Store(home.Path).GetData(SavingProcess.Key, out byte[]? bytes));
            var saved = GameSaveGeneratedContainer.DeserializeContainer(bytes);
            // A later save may have finished before its number was read, hence "at least".
            // SavingProcess.Game fills a record with one repeated number, so a mixture of two
            // records would show up as a move that differs from Level.
            Assert.True(saved.Level >= last);
            Assert.All(saved.Moves, move => Assert.Equal(saved.Level, move.StartRawValue));
        }
    }

    [Fact]
    public void Each_kind_of_data_has_its_own_folder()
    {
        // Enum.GetValues sorts by numeric value, so the expected paths must stand in the order of
        // the enum's values.
        string[] paths = [.. Enum.GetValues<FileDataType>().Select(type =>
            Path.GetRelativePath(_home.Path, new FileBinaryDataProvider(_files, type, "cache").GetSaveKey("list")).Replace('\\', '/'))];

        Assert.Equal(
            ["data/save/cache/list", "KivolaneData/resources/game/cache/list", "data/save/ops/cache/list", "KivolaneData/resources/ops/cache/list"],
            paths);
        var error = Assert.Throws<ArgumentException>(() => new FileBinaryDataProvider(_files, (FileDataType)7, ""));
        Assert.Equal("There is no save path for type: 7", error.Message);
    }

    [Fact]
    public void Blocks_of_bytes_are_kept_replaced_and_removed()
    {
        var store = new FileBinaryDataProvider(_files, FileDataType.GameSave, "cache");

        Assert.False(store.GetData("list", out byte[]? data));
        Assert.Null(data);
        // Removing a key that has no file counts as success, while reading it does not.
        Assert.True(store.RemoveData("list"));
        Assert.True(store.SaveData("list", [1, 2, 3]));
        // The second block is shorter than the first, so bytes left over from the old file would
        // be noticed below.
        Assert.True(store.SaveData("list", [4]));
        Assert.True(store.GetData("list", out data));
        Assert.Equal([4], data);
        Assert.True(store.RemoveData("list"));
        Assert.False(store.GetData("list", out _));
    }

    /// <summary>
    /// The key "../cache-of-another/file" leads to a neighbour whose path starts with the same
    /// characters as the store's own folder, so comparing plain prefixes would let it pass.
    /// GetSaveKey throws for such keys, but the other three methods report them by returning false.
    /// </summary>
    [Theory]
    [InlineData("../other")]
    [InlineData("a/../../other")]
    [InlineData("/etc/passwd")]
    [InlineData("../cache-of-another/file")]
    [InlineData(".")]
    [InlineData("")]
    [InlineData("a\0b")]
    public void No_key_leads_out_of_its_store(string key)
    {
        var store = new FileBinaryDataProvider(_files, FileDataType.OpsContent, "cache");

        Assert.ThrowsAny<ArgumentException>(() => store.GetSaveKey(key));
        Assert.False(store.SaveData(key, [1]));
        Assert.False(store.GetData(key, out _));
        Assert.False(store.RemoveData(key));
    }

    public static TheoryData<string> TypedStores => ["binary", "compressed", "encrypted"];

    [Theory]
    [MemberData(nameof(TypedStores))]
    public void Typed_values_come_back_from_files(string kind)
    {
        var store = Open(kind);

        Assert.Equal(7, store.GetValue("number", 7));
        store.SetValue("text", "a long text that a shorter one replaces");
        store.SetValue("text", "short");
        store.SetValue("number", -0.5);
        store.SetValue("bytes", new byte[] { 1, 2 });
        store.SetValue("map", new Dictionary<string, int[]> { ["a"] = [1, 2] });

        // A second provider on the same folder has to get the values from the files, not from
        // anything the first one holds in memory.
        store = Open(kind);
        Assert.Equal("short", store.GetValue("text", ""));
        Assert.Equal(-0.5, store.GetValue("number", 0.0));
        Assert.Equal([1, 2], store.GetValue("bytes", Array.Empty<byte>()));
        Assert.Equal([1, 2], store.GetValue("map", new Dictionary<string, int[]>())["a"]);

        store.Delete<string>("text");
        Assert.False(store.HasKey<string>("text"));
        Assert.True(store.HasKey<double>("number"));
        store.DeleteAll();
        Assert.False(store.HasKey<double>("number"));
    }

    [Theory]
    [InlineData("binary")]
    [InlineData("compressed")]
    public void A_damaged_file_gives_the_default_and_stays(string kind)
    {
        var store = Open(kind);
        byte[] damaged = [0x1F, 0x8B, 8, 0, 1, 2, 3];
        _files.Write(Path.Combine(_home.Path, "typed", "number"), damaged);

        Assert.Equal(7, store.GetValue("number", 7));
        // A failed read must neither delete nor overwrite the file.
        Assert.Equal(damaged, _files.Read(Path.Combine(_home.Path, "typed", "number")));
    }

    [Fact]
    public void Encrypted_settings_hide_keys_and_values()
    {
        var settings = Open("binary");
        var aes = new AesCryptoProvider("correct horse");
        var store = new EncryptedPrefsDataProvider(settings, new GeneralJsonProvider(), aes);

        store.SetValue("sound", true);

        // The entry is found by encrypting the key again, which works only while equal text gives
        // equal output. The fixed text also makes the test fail if a change would leave settings
        // that are already stored unreadable.
        Assert.Equal("NxBHyo62Cg96Lr2jOhiZXg==", settings.GetValue(aes.GetEncryptedString("sound"), ""));
        Assert.True(store.GetValue("sound", false));
        store.SetValue("sound", "");
        Assert.Equal("default", store.GetValue("sound", "default"));
        store.Delete<string>("sound");
        Assert.False(store.HasKey<string>("sound"));
    }

    /// <summary>
    /// Each call returns a new provider on the same folder. Every kind other than "binary" and
    /// "compressed" gets the encrypted one.
    /// </summary>
    private FileDataProvider Open(string kind)
    {
        string folder = Path.Combine(_home.Path, "typed");
        return kind switch
        {
            "binary" => new BinaryFileDataProvider(_files, new Log(), folder),
            "compressed" => new CompressedBinaryFileDataProvider(_files, new Log(), folder),
            _ => new EncryptedFileDataProvider(_files, new Log(), new GeneralJsonProvider(), new AesCryptoProvider("password"), folder, "dat"),
        };
    }
}
