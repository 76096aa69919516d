/*
 * Tests the static helpers of ApplicationUtils: comparing versions, the folders for saves and
 * downloads, checksums and opening web pages. The folders are checked against those of the World
 * that WorldTest provides, and the outcome of opening a page is read from its log.
 */
using KivoChess.Engine;

namespace KivoChess.Core.Tests.Device;

public sealed class ApplicationUtilsTests : WorldTest
{
    /// <summary>
    /// The result is 1 if the second version is newer and -1 if the first is. Parts compare as
    /// numbers, so 1.10 is newer than 1.9, and missing parts count as 0. A part that is no number
    /// is older than 0; if both sides have one, the result is 0 and later parts don't matter.
    /// </summary>
    [Theory]
    [InlineData("1.2", "1.2.0", 0)]
    [InlineData("1.9", "1.10", 1)]
    [InlineData("2.0", "1.10", -1)]
    [InlineData("", "1.0", 1)]
    [InlineData("1.0", null, -1)]
    [InlineData(null, "", 0)]
    [InlineData("1.a", "1.0", 1)]
    [InlineData("1.0", "1.a", -1)]
    [InlineData("1.a.5", "1.b.9", 0)]
    [InlineData("1..1", "1.0.1", 1)]
    public void Versions_are_compared_part_by_part(string? first, string? second, int expected) =>
        Assert.Equal(expected, ApplicationUtils.CompareVersions(first, second));

    [Fact]
    public void Saved_games_are_in_the_data_folder_and_downloads_beside_it()
    {
        var data = World.Files.Data;
        Assert.Equal(Path.Combine(data, "save"), ApplicationUtils.SaveDirectory);
        Assert.Equal(Path.Combine(data, "save", "ops"), Path.GetFullPath(ApplicationUtils.OpsSaveDirectory));
        Assert.Equal(
            Path.Combine(World.Files.Home, "KivolaneData", "resources", "ops"),
            Path.GetFullPath(ApplicationUtils.OpsResources)
        );

        Assert.True(ApplicationUtils.CreateDirectory(ApplicationUtils.GameResources, out _));
        // Creating a folder that exists already is a success too.
        Assert.True(ApplicationUtils.CreateDirectory(ApplicationUtils.GameResources, out _));
        // A file now has the name of the parent folder, so the folder inside it can't be created.
        // This works only while nothing has created the save folder before.
        File.WriteAllText(ApplicationUtils.SaveDirectory, "in the way");
        Assert.False(ApplicationUtils.CreateDirectory(ApplicationUtils.OpsSaveDirectory, out var problem));
        Assert.IsType<IOException>(problem, exactMatch: false);
    }

    [Fact]
    public void A_checksum_is_the_sum_of_all_bytes()
    {
        Assert.Equal(1, ApplicationUtils.CalculateChecksum([0xFF, 0x02]));
        // Text is summed as UTF-16: the euro sign gives 0xAC and 0x20, the A gives 0x41 and 0.
        // That makes 269, or 13 modulo 256.
        Assert.Equal((0xAC + 0x20 + 0x41) % 256, ApplicationUtils.CalculateChecksum("€A"));
    }

    [Theory]
    [InlineData("https://example.org/help?topic=1", true)]
    [InlineData("file:///bin/sh", false)]
    [InlineData("/bin/sh", false)]
    [InlineData("", false)]
    public void Only_web_pages_are_opened(string address, bool opens)
    {
        _ = World.Window; // its creation writes a line to the log
        Logged.Clear();
        ApplicationUtils.OpenURL("", address);
        Assert.Equal(opens ? LogLevel.Info : LogLevel.Warning, Logged[^1].Level);
    }
}
