/*
 * Checks the package readers against bytes written by hand, packages made by KpkPackageWriter and
 * damaged copies of those. A reader must be initialized from a path or an array before it finds
 * anything, and Initialize may be called again to switch to another package. Unusable headers make
 * Initialize return false, while a damaged resource only makes ResourceBytes return null, so the
 * rest of the package stays readable. Each test has its own temporary folder, which Dispose
 * deletes.
 */
using System.Text;
using Newtonsoft.Json;

namespace KivoChess.Formats.Tests;

public sealed class KpkPackageTests : IDisposable
{
    private static readonly byte[] _levels = Encoding.UTF8.GetBytes("""{"levels":["♞"]}""");
    private static readonly byte[] _zeros = new byte[3_000_000];
    private static readonly (string, byte[])[] _resources = [("levels", _levels), ("empty", []), ("img/board", _zeros)];

    private readonly string _folder = Directory.CreateTempSubdirectory("kivochess").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_package_written_by_hand_is_read()
    {
        // Numbers are stored with the low byte first, and offsets count from the end of all
        // headers. The first abc has offset 1 and length 3, which selects 11 22 33 from the last
        // four bytes; the second would give 00.
        byte[] package = Convert.FromHexString(
            "e407"
                + "e803"
                + "01"
                + "01000000"
                + "02000000" // magic, version, uncompressed, one category, two resources
                + "0dd149bd"
                + "0200" // hash of the folder, with two files
                + "93471e25"
                + "01000000"
                + "03000000" // abc
                + "93471e25"
                + "00000000"
                + "01000000" // abc again, which is never found
                + "00112233"
        );
        using var parser = new KPKPackageParser();

        // Asking before Initialize is allowed and finds nothing.
        Assert.Null(parser.ResourceBytes("abc"));
        Assert.True(parser.Initialize(package));
        Assert.Equal([0x11, 0x22, 0x33], parser.ResourceBytes("abc"));
        Assert.Null(parser.ResourceBytes("other"));
        Assert.Equal(2, parser.CategoryCount(HashValue.Hash("")));
        Assert.Equal(-1, parser.CategoryCount(HashValue.Hash("other")));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Every_reader_finds_all_resources_of_a_package(bool compress)
    {
        byte[] bytes = KpkPackageWriter.Pack(compress, _resources, ("", 2), ("img", 1));
        string path = Path.Combine(_folder, "month.kpk");
        File.WriteAllBytes(path, bytes);

        KpkPackageParserBase[] parsers =
        [
            new KPKPackageParser(),
            new QuickKpkPackageParser(),
            new CategorizedQuickKpkPackageParser(),
        ];
        foreach (var parser in parsers)
        {
            using (parser)
            {
                Assert.True(parser.Initialize(path));
                Assert.Equal(_zeros, parser.ResourceBytes("img/board"));
                Assert.True(parser.TryGetResourceString("levels", Encoding.UTF8, out string? text));
                Assert.Equal(_levels, Encoding.UTF8.GetBytes(text));
                Assert.Empty(parser.ResourceBytes("empty")!);
                // Two calls must return separate arrays, so a caller that changes its result does
                // not affect later reads.
                Assert.NotSame(parser.ResourceBytes("levels"), parser.ResourceBytes("levels"));
                Assert.False(parser.TryGetResourceString("other", Encoding.UTF8, out text));
                Assert.Null(text);
            }
        }
    }

    // Number of categories, resources and bytes after the headers, then whether the game's reader and the other readers
    // accept the package.
    [Theory]
    [InlineData(0, 0, 12, false, false)]
    [InlineData(0, 0, 13, true, false)]
    [InlineData(0, 1, 0, false, false)]
    [InlineData(0, 1, 1, true, true)]
    [InlineData(1, 1, 0, false, false)]
    [InlineData(0, 2, 0, true, false)]
    [InlineData(0, 3, -1, false, false)]
    [InlineData(2, 0, 0, false, false)]
    public void A_package_that_is_too_short_for_its_headers_is_refused(
        int categories,
        int resources,
        int more,
        bool game,
        bool others
    )
    {
        // The file header takes 13 bytes, each category 6 and each resource 12. The case 0, 3, -1
        // therefore has 13 + 36 - 1 = 48 bytes, one less than its headers need. Only the file
        // header is filled in below; the rest stays zero.
        byte[] package = new byte[13 + 6 * categories + 12 * resources + more];
        new KPKFileHeader(KPKDataType.Uncompressed, (uint)categories, (uint)resources).Write(
            new BinaryWriter(new MemoryStream(package))
        );

        Assert.Equal(game, new KPKPackageParser().Initialize(package));
        Assert.Equal(others, new QuickKpkPackageParser().Initialize(package));
    }

    [Fact]
    public void A_package_that_cannot_be_opened_reports_the_reason()
    {
        var problems = new List<Exception>();
        // Initialize hands the exception to this callback and returns false, so without a callback
        // the caller would not learn the reason.
        using var parser = new KPKPackageParser(problems.Add);

        Assert.False(parser.Initialize(Path.Combine(_folder, "missing.kpk")));
        Assert.Null(parser.ResourceBytes("levels"));
        Assert.IsType<FileNotFoundException>(Assert.Single(problems));
    }

    [Fact]
    public void Wrong_counts_offsets_and_lengths_allocate_little_memory()
    {
        byte[] packed = KpkPackageWriter.Pack(compress: true, _resources[..1]);
        using var parser = new KPKPackageParser();
        long before = GC.GetAllocatedBytesForCurrentThread();

        // Offsets 5 and 9 hold the numbers of categories and resources. Both become 0xFFFFFFFF,
        // which the length of the package must disprove before any table is allocated.
        foreach (int count in new[] { 5, 9 })
            Assert.False(parser.Initialize(With(packed, count, 0xFF)));
        // With no category, the only resource header starts at 13: four bytes of hash, then the
        // offset at 17 and the length at 21. Byte 4 is the data type, so both ways of reading
        // content meet both wrong numbers. Initialize still succeeds, as the numbers matter only
        // when the resource is read.
        foreach ((byte type, int field) in new[] { ((byte)1, 17), ((byte)1, 21), ((byte)2, 17), ((byte)2, 21) })
        {
            byte[] damaged = With(packed, field, 0xFF);
            damaged[4] = type;
            Assert.True(parser.Initialize(damaged));
            Assert.Null(parser.ResourceBytes("levels"));
        }

        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 4_000_000);

        static byte[] With(byte[] package, int field, byte value)
        {
            byte[] changed = [.. package];
            changed.AsSpan(field, 4).Fill(value);
            return changed;
        }
    }

    [Fact]
    public void A_damaged_resource_is_not_found_but_its_neighbours_are()
    {
        byte[] board = [.. Enumerable.Range(0, 500).Select(i => (byte)(i * i / 7))];
        byte[] good = KpkPackageWriter.Pack(compress: true, [("a", _levels), ("b", board), ("c", _levels)]);
        using var parser = new KPKPackageParser();
        parser.Initialize(good);
        int missing = 0;

        // The loop covers exactly the packed bytes of b. They are found by packing the same
        // content again, and they end where c begins, which is stored last. Adding a resource
        // after c would make this range wrong.
        int start = good.AsSpan().IndexOf(GZipUtils.Compress(board));
        int end = good.Length - GZipUtils.Compress(_levels).Length;
        for (int at = start; at < end; at++)
        {
            byte[] damaged = [.. good];
            damaged[at] ^= 0x10;
            Assert.True(parser.Initialize(damaged));
            Assert.Equal(_levels, parser.ResourceBytes("a"));
            Assert.Equal(_levels, parser.ResourceBytes("c"));
            // A changed byte may go unnoticed only if the content is still right; returning wrong
            // bytes fails the test.
            if (parser.ResourceBytes("b") is { } read)
                Assert.Equal(board, read);
            else
                missing++;
        }
        Assert.InRange(missing, end - start - 10, end - start); // some bits of a gzip header have no effect
    }

    [Fact]
    public void A_damaged_header_hides_only_its_own_resource()
    {
        byte[] package = KpkPackageWriter.Pack(compress: true, [("a", _levels), ("b", _levels)]);
        using var parser = new KPKPackageParser();
        parser.Initialize(package);
        byte[] offset = BitConverter.GetBytes(GZipUtils.Compress(_levels).Length);
        // The second resource starts where the first ends, so its offset equals the packed length.
        // That number is also stored as a length, so the first match may be either field. Both
        // belong to a single resource, which is why the last assertion counts the survivors and
        // does not name one.
        int at = package.AsSpan().IndexOf(offset);
        package.AsSpan(at, 4).Fill(0x7F);
        Assert.True(parser.Initialize(package));
        Assert.Equal(1, (parser.ResourceBytes("a") is null ? 0 : 1) + (parser.ResourceBytes("b") is null ? 0 : 1));
    }

    [Fact]
    public void A_manifest_cannot_write_outside_the_destination()
    {
        // Joined to the folder "unpacked", this path leads to "stolen" beside it. Unpacking must
        // throw before it writes that file.
        var content = new KpkContentData { Resources = [new() { Name = "levels", Path = "/../stolen" }] };
        byte[] manifest = Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(content));
        using var parser = new KPKPackageParser();
        parser.Initialize(KpkPackageWriter.Pack(compress: true, [.. _resources, ("hidden manifest", manifest)]));

        Assert.Throws<ArgumentException>(() => parser.UnpackByContentFile(Path.Combine(_folder, "unpacked")));
        Assert.False(File.Exists(Path.Combine(_folder, "stolen")));
    }
}
