/*
 * Writes 1000 entries from parallel threads and checks that the records stay within two files of
 * limited size, with every remaining line intact.
 */
using KivoChess.Desktop;

namespace KivoChess.Native.Tests.Desktop;

public class JsonLinesFileTests
{
    [Fact]
    public void Files_stay_small_and_keep_whole_lines_when_several_threads_write()
    {
        using var phone = new Phone();
        var folder = Path.Combine(phone.Run.World.Files.Data, "records");
        var file = new JsonLinesFile(phone.Run.World, folder, "test", maxBytes: 10_000);
        Parallel.For(0, 1000, number => file.Add(line => line.WriteNumber("number", number)));
        // Finish has to come before the folder is read, so that pending writes are included.
        phone.Run.World.Files.Finish();

        var files = new DirectoryInfo(folder).GetFiles();
        Assert.Equal(["older-test.jsonl", "test.jsonl"], files.Select(one => one.Name).Order());
        Assert.All(files, one => Assert.InRange(one.Length, 1, 10_000));
        var lines = files.SelectMany(one => File.ReadAllLines(one.FullName)).ToList();
        // Parse throws on a line that was cut off or mixed with another.
        Assert.All(lines, line => System.Text.Json.JsonDocument.Parse(line).Dispose());
        // Older entries may be dropped to keep the size limit, so only a minimum is required
        // instead of all 1000.
        Assert.True(lines.Count > 200);
    }
}
