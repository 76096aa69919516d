using System.IO.Compression;
using System.IO.Hashing;

namespace KivoChess.Engine;

/// <summary>
/// Reads files by their path below assets/. Only files in <see cref="Names"/> can be read, so no path can lead out of
/// the folder.
/// </summary>
internal interface IAssetFiles
{
    IReadOnlyCollection<string> Names { get; }
    bool Has(string name);
    byte[] Read(string name);
}

internal sealed class FolderFiles(string folder) : IAssetFiles
{
    // Lists the files on another thread, because the main thread is busy opening the window.
    private readonly Task<HashSet<string>> _names = Task.Run(() => List(folder));

    public IReadOnlyCollection<string> Names => _names.GetAwaiter().GetResult();

    public bool Has(string name) => _names.GetAwaiter().GetResult().Contains(name);

    public byte[] Read(string name) => File.ReadAllBytes(Path.Combine(folder, name));

    private static HashSet<string> List(string folder)
    {
        if (!Directory.Exists(folder))
            return [];
        var names = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        for (var i = 0; i < names.Length; i++)
            names[i] = Path.GetRelativePath(folder, names[i]).Replace('\\', '/');
        Array.Sort(names, StringComparer.Ordinal); // file systems list files in different orders
        return [.. names];
    }
}

/// <summary>
/// Files of a downloaded bundle, read from a compressed copy in memory. The bundle's file can therefore be replaced or
/// deleted while the game uses it.
/// </summary>
internal sealed class ZipFiles : IAssetFiles
{
    private const int MaxFiles = 2_000;
    private const long MaxBytes = 200 << 20;

    private readonly Dictionary<string, ZipArchiveEntry> _entries = [];

    public ZipFiles(byte[] content)
    {
        try
        {
            var zip = new ZipArchive(new MemoryStream(content, writable: false));
            if (zip.Entries.Count > MaxFiles)
                throw new AssetException($"The bundle holds more than {MaxFiles} files");
            long size = 0;
            foreach (var entry in zip.Entries)
            {
                if (entry.FullName.EndsWith('/'))
                    continue;
                if (!IsSafePath(entry.FullName))
                    throw new AssetException($"The bundle holds a file with a forbidden path: '{entry.FullName}'");
                if (!_entries.TryAdd(entry.FullName, entry))
                    throw new AssetException($"The bundle holds '{entry.FullName}' twice");
                size += entry.Length;
                if (entry.Length < 0 || size > MaxBytes)
                    throw new AssetException($"The bundle holds more than {MaxBytes >> 20} MB");
            }
        }
        catch (InvalidDataException problem)
        {
            throw new AssetException($"The bundle is damaged: {problem.Message}", problem);
        }
    }

    public IReadOnlyCollection<string> Names => _entries.Keys;

    public bool Has(string name) => _entries.ContainsKey(name);

    public byte[] Read(string name)
    {
        // Reads no more than the declared size, because a hostile archive may contain a much larger file.
        var entry = _entries[name];
        var content = new byte[entry.Length];
        lock (_entries) // all entries share one stream, and pictures are read on another thread
        {
            using var stream = entry.Open();
            stream.ReadExactly(content);
            if (stream.ReadByte() >= 0)
                throw new InvalidDataException("the file is longer than the bundle declares");
        }
        return Crc32.HashToUInt32(content) == entry.Crc32
            ? content
            : throw new InvalidDataException("the file does not match its checksum");
    }

    private static bool IsSafePath(string path) =>
        path.Length < 256
        && path.IndexOfAny(['\\', ':', '\0']) < 0
        && !path.Split('/').Any(part => part is "" or "." or "..");
}
