/*
 * Packs two resources in memory, with and without compression, and looks them up with three
 * parsers. After Initialize, the simple and the categorized parser answer for different names,
 * while the parser for a single resource is given its name in Initialize and then asked for the
 * bytes.
 */
using KivoChess.Formats;

namespace KivoChess.Spares.Tests;

/// <summary>Checks the simple readers for packages, which are meant for reading only a few files.</summary>
public sealed class SimpleKpkPackageParserTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Both_readers_find_packed_resources(bool compress)
    {
        var package = KpkPackageWriter.Pack(
            compress,
            [("levels", [1, 2, 3]), ("img/board", new byte[100_000])],
            ("", 1),
            ("img", 1)
        );
        using var simple = new SimpleKpkPackageParser();
        using var categorized = new CategorizedSimpleKpkPackageParser();
        // The categorized parser is also a SimpleKpkPackageParser, so both have to pass the same
        // checks.
        foreach (var parser in (SimpleKpkPackageParser[])[simple, categorized])
        {
            Assert.True(parser.Initialize(package));
            Assert.Equal([1, 2, 3], parser.ResourceBytes("levels"));
            Assert.Null(parser.ResourceBytes("other"));
        }
        // An unknown category gives -1, which can be told apart from a count of 0.
        Assert.Equal(
            (1, -1),
            (categorized.CategoryCount(HashValue.Hash("img")), categorized.CategoryCount(HashValue.Hash("other")))
        );

        var single = new SingleResourceKpkPackageParser();
        Assert.True(single.Initialize(package, "img/board"));
        Assert.Equal(100_000, single.TryGetResourceBytes()!.Length);
        // Initialize succeeds even if the package lacks the resource; only the null below tells.
        // The same parser can be initialized again for another name.
        Assert.True(single.Initialize(package, "other"));
        Assert.Null(single.TryGetResourceBytes());
    }
}
