/*
 * Checks the writer, the readers and the folder packer of KPK packages against each other and
 * against bytes written by hand. A package is a 13-byte header, a table of categories, a table of
 * resources and then the data; names appear in the tables only as hashes. Some tests pack
 * resources and read them back, others change single bytes at known positions and expect a refusal
 * or a missing resource. Files go to a temporary folder that each test gets for itself and deletes
 * at the end.
 */
using System.Text;
using KivoChess.Core;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.Content.Tests;

public sealed class PackageTests : IDisposable
{
    /// <summary>
    /// The chess piece takes three bytes in UTF-8, so a reader that confuses characters with bytes
    /// would be noticed.
    /// </summary>
    private static readonly byte[] _levels = Encoding.UTF8.GetBytes("""{"levels":["♞"]}""");
    private static readonly byte[] _zeros = new byte[3_000_000];
    /// <summary>
    /// The order matters: Pack is given categories as counts of consecutive resources, so ("", 2)
    /// covers the first two and ("img", 1) the last.
    /// </summary>
    private static readonly (string, byte[])[] _resources = [("levels", _levels), ("empty", []), ("img/board", _zeros)];

    private readonly string _folder = Directory.CreateTempSubdirectory("kivochess").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Packages store these numbers instead of names, so a different hash would leave the resources
    /// of existing packages unfindable.
    /// </summary>
    [Theory]
    [InlineData("", 0xBD49D10D)]
    [InlineData("abc", 0x251E4793)]
    [InlineData("0", 0xF18A3536)]
    [InlineData("a\u0416", 0x4E8379A5)]
    public void Names_have_known_hashes(string name, uint hash) => Assert.Equal(hash, HashValue.Hash(name));

    [Fact]
    public void A_package_written_by_hand_is_read()
    {
        // Numbers are little-endian, so the hash 0x251E4793 of "abc" is written 93471e25. A
        // category is a hash and a 2-byte count. A resource is a hash, an offset and a length, and
        // the offset counts from the end of the tables: offset 1 and length 3 select 11 22 33 from
        // 00112233.
        byte[] package = Convert.FromHexString(
            "e407" + "e803" + "01" + "01000000" + "02000000" // magic, version, uncompressed, one category, two resources
            + "0dd149bd" + "0200" // the folder itself, two files
            + "93471e25" + "01000000" + "03000000" // abc
            + "93471e25" + "00000000" + "01000000" // abc once more: never found
            + "00112233");
        using var parser = new KPKPackageParser(new Log());

        Assert.Null(parser.ResourceBytes("abc"));
        Assert.True(parser.Initialize(package));
        // The first of two equal hashes wins. The second entry would have given the single byte
        // 00.
        Assert.Equal([0x11, 0x22, 0x33], parser.ResourceBytes("abc"));
        Assert.Null(parser.ResourceBytes("other"));
        Assert.Equal(2, parser.CategoryCount(HashValue.Hash("")));
        // Tells an unknown category from one without files.
        Assert.Equal(-1, parser.CategoryCount(HashValue.Hash("other")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_reader_finds_what_was_packed(bool compress)
    {
        byte[] bytes = KpkPackageWriter.Pack(compress, _resources, ("", 2), ("img", 1));
        string path = Path.Combine(_folder, "month.kpk");
        File.WriteAllBytes(path, bytes);

        KpkPackageParserBase[] parsers =
        [
            new KPKPackageParser(new Log()), new SimpleKpkPackageParser(new Log()), new QuickKpkPackageParser(new Log()),
            new CategorizedSimpleKpkPackageParser(new Log()), new CategorizedQuickKpkPackageParser(new Log()),
        ];
        foreach (var parser in parsers)
        {
            using (parser)
            {
                Assert.True(parser.Initialize(path));
                Assert.Equal(_zeros, parser.ResourceBytes("img/board"));
                Assert.True(parser.TryGetResourceString("levels", Encoding.UTF8, out string? text));
                Assert.Equal(_levels, Encoding.UTF8.GetBytes(text));
                // A resource without content is an empty array, while a missing one is null.
                // Callers can rely on the difference.
                Assert.Empty(parser.ResourceBytes("empty")!);
                // Each call returns its own array, so a caller that changes one does not change
                // what others get.
                Assert.NotSame(parser.ResourceBytes("levels"), parser.ResourceBytes("levels"));
                Assert.False(parser.TryGetResourceString("other", Encoding.UTF8, out text));
                Assert.Null(text);
            }
        }

        var single = new SingleResourceKpkPackageParser(new Log());
        Assert.True(single.Initialize(path, "levels"));
        Assert.Equal(_levels, single.TryGetResourceBytes());
        // Initialize succeeds even if the name is not in the package, and only the bytes are null
        // then. For a resource that exists but is empty, Initialize itself returns false.
        Assert.True(single.Initialize(bytes, "other"));
        Assert.Null(single.TryGetResourceBytes());
        Assert.False(single.Initialize(bytes, "empty"));
    }

    // Categories, resources and bytes behind the headers; whether the game's reader and the others take such a package.
    [Theory]
    [InlineData(0, 0, 12, false, false)]
    [InlineData(0, 0, 13, true, false)]
    [InlineData(0, 1, 0, false, false)]
    [InlineData(0, 1, 1, true, true)]
    [InlineData(1, 1, 0, false, false)]
    [InlineData(0, 2, 0, true, false)]
    [InlineData(0, 3, -1, false, false)]
    [InlineData(2, 0, 0, false, false)]
    public void Headers_must_fit_into_the_file(int categories, int resources, int more, bool game, bool others)
    {
        // 13 bytes for the header, 6 for each category and 12 for each resource. Two resources
        // without data make 37 bytes, which only the game's reader takes. One resource with one
        // byte of data makes 26, which both take. With three resources and -1, the table is one
        // byte short.
        byte[] package = new byte[13 + 6 * categories + 12 * resources + more];
        // The stream writes straight into the array, so the header replaces its first 13 bytes and
        // the tables stay zero.
        new KPKFileHeader(KPKDataType.Uncompressed, (uint)categories, (uint)resources).Write(new BinaryWriter(new MemoryStream(package)));

        Assert.Equal(game, new KPKPackageParser(new Log()).Initialize(package));
        Assert.Equal(others, new QuickKpkPackageParser(new Log()).Initialize(package));
    }

    [Fact]
    public void A_package_that_cannot_be_opened_is_logged()
    {
        var log = new Log(output: TextWriter.Null);
        var lines = new List<LogLine>();
        log.Written += lines.Add;
        using var parser = new KPKPackageParser(log);

        Assert.False(parser.Initialize(Path.Combine(_folder, "missing.kpk")));
        Assert.Null(parser.ResourceBytes("levels"));
        // A missing file leads to a single log line and the result false, not to an exception for
        // the caller.
        Assert.Equal(LogLevel.Exception, Assert.Single(lines).Level);
    }

    [Fact]
    public void Counts_offsets_and_lengths_that_lie_cost_nothing()
    {
        byte[] packed = KpkPackageWriter.Pack(compress: true, _resources[..1]);
        using var parser = new KPKPackageParser(new Log());
        // Read after the package and the parser exist, so that only the attempts below are
        // measured.
        long before = GC.GetAllocatedBytesForCurrentThread();

        // The number of categories is at byte 5 and that of resources at byte 9. Filled with 0xFF,
        // either claims 4294967295 entries, which must be refused before memory is reserved for
        // them.
        foreach (int count in new[] { 5, 9 })
            Assert.False(parser.Initialize(With(packed, count, 0xFF)));
        // Without categories, the only resource entry starts at byte 13: its hash, then the offset
        // at 17 and the length at 21. Both are tried with each type byte, which is at position 4.
        foreach ((byte type, int field) in new[] { ((byte)1, 17), ((byte)1, 21), ((byte)2, 17), ((byte)2, 21) })
        {
            byte[] damaged = With(packed, field, 0xFF);
            damaged[4] = type;
            // The tables still fit into the file, so the package opens. The wrong offset or length
            // only shows when the resource is read.
            Assert.True(parser.Initialize(damaged));
            Assert.Null(parser.ResourceBytes("levels"));
        }

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 4_000_000);

        // Works on a copy, so that each attempt starts from the undamaged package.
        static byte[] With(byte[] package, int field, byte value)
        {
            byte[] changed = [.. package];
            changed.AsSpan(field, 4).Fill(value);
            return changed;
        }
    }

    [Fact]
    public void A_damaged_resource_is_missing_and_its_neighbours_are_not()
    {
        byte[] board = [.. Enumerable.Range(0, 500).Select(i => (byte)(i * i / 7))];
        byte[] good = KpkPackageWriter.Pack(compress: true, [("a", _levels), ("b", board), ("c", _levels)]);
        using var parser = new KPKPackageParser(new Log());
        parser.Initialize(good);
        int missing = 0;

        // Finds the compressed bytes of "b" by compressing them once more, which needs the same
        // output each time. The end leaves out "c", whose data comes last.
        int start = good.AsSpan().IndexOf(GZipUtils.Compress(board)), end = good.Length - GZipUtils.Compress(_levels).Length;
        for (int at = start; at < end; at++)
        {
            byte[] damaged = [.. good];
            damaged[at] ^= 0x10;
            Assert.True(parser.Initialize(damaged));
            Assert.Equal(_levels, parser.ResourceBytes("a"));
            Assert.Equal(_levels, parser.ResourceBytes("c"));
            // Either the exact content or nothing is accepted. Changed bytes returned as if they
            // were good would fail here.
            if (parser.ResourceBytes("b") is { } read)
                Assert.Equal(board, read);
            else
                missing++;
        }
        Assert.InRange(missing, end - start - 10, end - start); // some bits of a gzip header mean nothing
    }

    [Fact]
    public void A_folder_is_packed_by_the_tool_and_unpacked_again()
    {
        string source = Path.Combine(_folder, "dc_12_2026");
        Write(source, "levels.json", "[1]");
        Write(source, "kpk_content.json", "an old manifest");
        Write(source, "README", "no extension");
        Write(source, "img/a.png", "picture");
        Write(source, "img/.keep", "");
        Write(source, "x.json/b.json", "[2]");

        // The message is filled in before Assert.True receives it, so a failure shows the reason
        // given by the packer.
        Assert.True(new KPKDataPacker(new GeneralJsonProvider()).PackData(AppContext.BaseDirectory, source, _folder, out string message), message);
        using var parser = new KPKPackageParser(new Log());
        Assert.True(parser.Initialize(Path.Combine(_folder, "dc_12_2026.kpk")));

        Assert.Equal("picture", Text(parser.ResourceBytes("img/a")));
        // Extensions are removed from folder names as well: x.json/b.json becomes x/b.
        Assert.Equal("[2]", Text(parser.ResourceBytes("x/b")));
        // A file such as .keep, with nothing before its dot, counts too.
        Assert.Equal(2, parser.CategoryCount(HashValue.Hash("img")));

        string unpacked = Path.Combine(_folder, "unpacked");
        // The content file restores the original paths with their extensions. UnpackByHashes below
        // only has the hashes, so it names each file by the decimal number: "abc" would be
        // 622741395.
        Assert.True(parser.UnpackByContentFile(unpacked));
        Assert.Equal("no extension", File.ReadAllText(Path.Combine(unpacked, "README")));
        Assert.Equal("picture", File.ReadAllText(Path.Combine(unpacked, "img", "a.png")));
        parser.UnpackByHashes(unpacked);
        Assert.Equal("[1]", File.ReadAllText(Path.Combine(unpacked, $"{HashValue.Hash("levels")}")));
    }

    [Fact]
    public void Packing_says_why_it_failed()
    {
        var packer = new KPKDataPacker(new GeneralJsonProvider());
        string source = Path.Combine(_folder, "source");
        Write(source, "a.png", "");
        // Without extensions, both files would be called "a", which the last message reports as
        // "a, a".
        Write(source, "a.json", "");

        // Each call breaks one thing: the data folder, the tool folder, the tool within an
        // existing folder, the output folder, and last the unique names.
        string[] messages =
        [
            Message(AppContext.BaseDirectory, _folder + "/missing", _folder), Message(_folder + "/missing", source, _folder),
            Message(_folder, source, _folder), Message(AppContext.BaseDirectory, source, ""), Message(AppContext.BaseDirectory, source, _folder),
        ];

        Assert.Equal(["Wrong KpkData Directory", "Wrong KpkPacker Directory", "Can't Find KpkPacker", "Output directory was not selected"], messages[..4]);
        Assert.Contains("a, a", messages[4], StringComparison.Ordinal);

        string Message(string tool, string data, string output)
        {
            Assert.False(packer.PackData(tool, data, output, out string message));
            return message;
        }
    }

    [Fact]
    public void A_manifest_cannot_write_outside_the_destination()
    {
        // Appended to the destination "unpacked", this path would lead to "stolen" right beside
        // it, which is where the last assertion looks.
        var content = new KpkContentData { Resources = [new() { Name = "levels", Path = "/../stolen" }] };
        byte[] manifest = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(content));
        using var parser = new KPKPackageParser(new Log());
        parser.Initialize(KpkPackageWriter.Pack(compress: true, [.. _resources, ("hidden manifest", manifest)]));

        Assert.Throws<ArgumentException>(() => parser.UnpackByContentFile(Path.Combine(_folder, "unpacked")));
        Assert.False(File.Exists(Path.Combine(_folder, "stolen")));
    }

    private static void Write(string folder, string name, string text)
    {
        string path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    /// <summary>
    /// A missing resource makes GetString throw, so the test fails right here.
    /// </summary>
    private static string Text(byte[]? bytes) => Encoding.UTF8.GetString(bytes!);
}
