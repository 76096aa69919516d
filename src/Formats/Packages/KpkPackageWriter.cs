/*
 * Builds a package in memory: a file header, the category headers, the resource headers, then the
 * stored bytes of the resources without gaps. The folder overload only loads the listed files and
 * hands them to the other one, which lays out the package. Resource headers and data must keep the
 * same order, because each offset is the sum of the stored lengths before it.
 */
namespace KivoChess.Formats;

/// <summary>Creates package files, for the packing tool and the tests. The game only reads packages.</summary>
public static class KpkPackageWriter
{
    /// <summary>Creates a package with the files of a folder that the manifest lists.</summary>
    public static byte[] Pack(string folder, KpkContentData content) =>
        Pack(
            content.Compress,
            [
                .. content.Resources.Select(resource =>
                    (resource.Name, File.ReadAllBytes(Path.Join(folder, resource.Path)))
                ),
            ],
            [.. content.Categories.Select(category => (category.Category, category.Count))]
        );

    public static byte[] Pack(
        bool compress,
        (string Name, byte[] Bytes)[] resources,
        params (string Name, int Count)[] categories
    )
    {
        if (
            resources.GroupBy(resource => HashValue.Hash(resource.Name)).FirstOrDefault(same => same.Count() > 1) is
            { } clash
        )
            throw new InvalidDataException(
                "These resources have the same hash, so only the first could be found: "
                    + $"{string.Join(", ", clash.Select(resource => resource.Name))}"
            );

        var package = new MemoryStream();
        using var writer = new BinaryWriter(package);
        // Compression comes before any header is written, because the offsets depend on the stored
        // lengths.
        byte[][] stored =
        [
            .. resources.Select(resource => compress ? GZipUtils.Compress(resource.Bytes) : resource.Bytes),
        ];
        var type = compress ? KPKDataType.Compressed : KPKDataType.Uncompressed;
        new KPKFileHeader(type, (uint)categories.Length, (uint)resources.Length).Write(writer);
        // A count above 65535 throws here; unchecked, 65536 would be written as 0.
        foreach ((string name, int count) in categories)
            new KPKCategoryHeader(HashValue.Hash(name), checked((ushort)count)).Write(writer);
        uint offset = 0;
        for (int i = 0; i < resources.Length; i++)
        {
            // The offset counts from the start of the data, and the length is the one before
            // compression. Resources of 100 and 50 bytes, compressed to 40 and 30, get the offsets
            // 0 and 40 and the lengths 100 and 50.
            new KPKResourceHeader(HashValue.Hash(resources[i].Name), offset, (uint)resources[i].Bytes.Length).Write(
                writer
            );
            offset += (uint)stored[i].Length;
        }
        foreach (byte[] bytes in stored)
            writer.Write(bytes);
        return package.ToArray();
    }
}
