/*
 * Packs a folder into a .kpk package with the external packer, reads it back with
 * KPKPackageParser, and checks the message of each way in which packing can fail. Both tests work
 * in a temporary folder, which Dispose deletes. xUnit creates a new instance for each test, so the
 * tests do not see each other's files.
 */
using System.Text;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.Spares.Tests;

public sealed class KPKDataPackerTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("kivochess").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void A_folder_is_packed_by_the_tool_and_unpacked_again()
    {
        string source = Path.Combine(_folder, "dc_12_2026");
        Write(source, "levels.json", "[1]");
        // This text is not valid JSON, so packing has to succeed without parsing it.
        Write(source, "kpk_content.json", "an old manifest");
        Write(source, "README", "no extension");
        Write(source, "img/a.png", "picture");
        Write(source, "img/.keep", "");
        // Here a folder has a name with an extension, which is cut as well: the resource is called
        // "x/b".
        Write(source, "x.json/b.json", "[2]");

        Assert.True(
            new KPKDataPacker(new GeneralJsonProvider()).PackData(
                AppContext.BaseDirectory,
                source,
                _folder,
                out string message
            ),
            message
        );
        using var parser = new KPKPackageParser();
        // The package is named after the source folder.
        Assert.True(parser.Initialize(Path.Combine(_folder, "dc_12_2026.kpk")));

        Assert.Equal("picture", Text(parser.ResourceBytes("img/a")));
        Assert.Equal("[2]", Text(parser.ResourceBytes("x/b")));
        // The two are a.png and the empty .keep.
        Assert.Equal(2, parser.CategoryCount(HashValue.Hash("img")));

        string unpacked = Path.Combine(_folder, "unpacked");
        Assert.True(parser.UnpackByContentFile(unpacked));
        Assert.Equal("no extension", File.ReadAllText(Path.Combine(unpacked, "README")));
        Assert.Equal("picture", File.ReadAllText(Path.Combine(unpacked, "img", "a.png")));
        // Here the files are named by the hash of the resource name, which has no extension:
        // "levels", not "levels.json".
        parser.UnpackByHashes(unpacked);
        Assert.Equal("[1]", File.ReadAllText(Path.Combine(unpacked, $"{HashValue.Hash("levels")}")));
    }

    [Fact]
    public void A_failed_packing_returns_the_reason()
    {
        var packer = new KPKDataPacker(new GeneralJsonProvider());
        string source = Path.Combine(_folder, "source");
        // Without their extensions both files are called "a", so they cannot be in one package.
        Write(source, "a.png", "");
        Write(source, "a.json", "");

        string[] messages =
        [
            Message(AppContext.BaseDirectory, _folder + "/missing", _folder),
            Message(_folder + "/missing", source, _folder),
            Message(_folder, source, _folder),
            Message(AppContext.BaseDirectory, source, ""),
            Message(AppContext.BaseDirectory, source, _folder),
        ];

        Assert.Equal(
            [
                "Wrong KpkData Directory",
                "Wrong KpkPacker Directory",
                "Can't Find KpkPacker",
                "Output directory was not selected",
            ],
            messages[..4]
        );
        Assert.Contains("a, a", messages[4], StringComparison.Ordinal);

        string Message(string tool, string data, string output)
        {
            // A failure is reported by the result and the message, not by an exception.
            Assert.False(packer.PackData(tool, data, output, out string message));
            return message;
        }
    }

    private static void Write(string folder, string name, string text)
    {
        string path = Path.Combine(folder, name);
        // The folder is taken from the whole path, because a name such as "img/a.png" contains one
        // too.
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    private static string Text(byte[]? bytes) => Encoding.UTF8.GetString(bytes!);
}
