/*
 * Checks that FileBinaryDataProvider keeps records whole, puts each kind of data in its own folder
 * and refuses keys that lead out of it. Each test works below a temporary home that is deleted
 * afterwards. The first test starts this assembly as a second process that saves without pause,
 * kills it, and reads the record from the same home through SavingProcess.
 */
using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using KivoChess.Engine;

namespace KivoChess.Core.Tests;

public sealed class FileBinaryDataProviderTests : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivochess").FullName;
    private readonly Files _files;

    public FileBinaryDataProviderTests() => _files = new Files(_home);

    public void Dispose() => Directory.Delete(_home, recursive: true);

    [Fact]
    public void Killing_the_game_while_it_saves_never_loses_the_last_good_record()
    {
        for (int kill = 0; kill < 5; kill++)
        {
            int last = 0;
            var home = Path.Combine(_home, $"{kill}");
            using var game = Process.Start(
                new ProcessStartInfo("dotnet", [typeof(SavingProcess).Assembly.Location, home])
                {
                    RedirectStandardOutput = true,
                }
            )!;
            // The process prints the number of each record, and the kill waits for 20, 27, 34, 41
            // or 48, so that it hits different moments. If the process ends early, ReadLine
            // returns null and int.Parse throws instead of looping on.
            while (last < 20 + 7 * kill)
                last = int.Parse(game.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
            game.Kill();
            game.WaitForExit();

            Assert.True(SavingProcess.Store(home).GetData(SavingProcess.Key, out byte[]? bytes));
            var saved = MemoryMarshal.Cast<byte, int>(bytes).ToArray();
            // May be greater, because the process goes on saving between the line read last and
            // the kill.
            Assert.True(saved[0] >= last);
            // The number at the start is enough to rebuild the whole record, so a mix of two
            // records or a cut one is noticed.
            Assert.Equal(SavingProcess.Game(saved[0]), bytes);
        }
    }

    [Fact]
    public void Each_kind_of_data_has_its_own_folder()
    {
        // GetValues sorts by number, so the expected paths below must be in the order of the enum
        // values.
        string[] paths =
        [
            .. Enum.GetValues<FileDataType>()
                .Select(type =>
                    Path.GetRelativePath(_home, new FileBinaryDataProvider(_files, type, "cache").GetSaveKey("list"))
                        .Replace('\\', '/')
                ),
        ];

        Assert.Equal(
            [
                "data/save/cache/list",
                "KivolaneData/resources/game/cache/list",
                "data/save/ops/cache/list",
                "KivolaneData/resources/ops/cache/list",
            ],
            paths
        );
        var error = Assert.Throws<ArgumentException>(() => new FileBinaryDataProvider(_files, (FileDataType)7, ""));
        Assert.Equal("There is no save path for type: 7", error.Message);
    }

    [Fact]
    public void Byte_arrays_are_saved_replaced_and_removed()
    {
        var store = new FileBinaryDataProvider(_files, FileDataType.GameSave, "cache");

        Assert.False(store.GetData("list", out byte[]? data));
        Assert.Null(data);
        // Removing what does not exist counts as success.
        Assert.True(store.RemoveData("list"));
        Assert.True(store.SaveData("list", [1, 2, 3]));
        // Shorter than the first record on purpose: writing over the old bytes in place would
        // leave [4, 2, 3].
        Assert.True(store.SaveData("list", [4]));
        Assert.True(store.GetData("list", out data));
        Assert.Equal([4], data);
        Assert.True(store.RemoveData("list"));
        Assert.False(store.GetData("list", out _));
    }

    [Theory]
    [InlineData("../other")]
    [InlineData("a/../../other")]
    [InlineData("/etc/passwd")]
    [InlineData("../cache-of-another/file")]
    [InlineData(".")]
    [InlineData("")]
    [InlineData("a\0b")]
    public void A_key_that_leads_out_of_the_folder_is_refused(string key)
    {
        // The folder is called "cache", so "../cache-of-another/file" would pass a plain
        // comparison of how the paths begin. "." and "" lead to the folder itself, which is not a
        // file.
        var store = new FileBinaryDataProvider(_files, FileDataType.OpsContent, "cache");

        Assert.ThrowsAny<ArgumentException>(() => store.GetSaveKey(key));
        // Only GetSaveKey throws for such a key. The other methods report it as an ordinary
        // failure.
        Assert.False(store.SaveData(key, [1]));
        Assert.False(store.GetData(key, out _));
        Assert.False(store.RemoveData(key));
    }
}
