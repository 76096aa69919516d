/*
 * Checks the providers that keep each value in a file of its own, as plain binary, compressed or
 * encrypted. Open creates a provider of the wanted kind on the same folder each time, so a second
 * one sees what the first has written. Dispose releases the Files object before it deletes the
 * folder.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class FileDataProviderTests : IDisposable
{
    private readonly string _home = Directory.CreateTempSubdirectory("kivochess").FullName;
    private readonly Files _files;

    public FileDataProviderTests() => _files = new Files(_home);

    public void Dispose()
    {
        _files.Dispose();
        Directory.Delete(_home, recursive: true);
    }

    [Theory]
    [InlineData("binary")]
    [InlineData("compressed")]
    [InlineData("encrypted")]
    public void Values_of_several_types_can_be_read_back_from_files(string kind)
    {
        var store = Open(kind);

        Assert.Equal(7, store.GetValue("number", 7));
        store.SetValue("text", "a long text that a shorter one replaces");
        // The shorter text must replace the file completely, or the end of the longer one would
        // remain in it.
        store.SetValue("text", "short");
        store.SetValue("number", -0.5);
        store.SetValue("bytes", new byte[] { 1, 2 });
        store.SetValue("map", new Dictionary<string, int[]> { ["a"] = [1, 2] });

        // A new provider has nothing in memory, so these values must come from the files.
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
    public void A_damaged_file_returns_the_default_value_and_is_kept(string kind)
    {
        var store = Open(kind);
        // These bytes start like gzip data but stop before its ten-byte header is complete, so
        // they cannot be unpacked.
        byte[] damaged = [0x1F, 0x8B, 8, 0, 1, 2, 3];
        // These kinds name the file after the key, without an extension, so the test can write it
        // directly.
        _files.Write(Path.Combine(_home, "typed", "number"), damaged);

        Assert.Equal(7, store.GetValue("number", 7));
        // Reading must neither delete the damaged file nor overwrite it with the default.
        Assert.Equal(damaged, _files.Read(Path.Combine(_home, "typed", "number")));
    }

    private FileDataProvider Open(string kind)
    {
        string folder = Path.Combine(_home, "typed");
        return kind switch
        {
            "binary" => new BinaryFileDataProvider(_files, new Log(), folder),
            "compressed" => new CompressedBinaryFileDataProvider(_files, new Log(), folder),
            _ => new EncryptedFileDataProvider(
                _files,
                new Log(),
                new GeneralJsonProvider(),
                new AesCryptoProvider("password"),
                folder,
                "dat"
            ),
        };
    }
}
