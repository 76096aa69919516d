using System.IO.Compression;
using System.IO.Hashing;

namespace KivoChess.Engine;

/// <summary>Files by their path below assets/. Only names that are listed can be read, so no path leads outside.</summary>
internal interface IAssetFiles
{
    IReadOnlyCollection<string> Names { get; }
    bool Has(string name);
    byte[] Read(string name);
}

internal sealed class FolderFiles(string folder) : IAssetFiles
{
    // Listed on another thread: at the start the main one is busy with the window.
    private readonly Task<HashSet<string>> _names = Task.Run(() => List(folder));

    public IReadOnlyCollection<string> Names => _names.GetAwaiter().GetResult();
    public bool Has(string name) => _names.GetAwaiter().GetResult().Contains(name);
    public byte[] Read(string name) => File.ReadAllBytes(Path.Combine(folder, name));

    private static HashSet<string> List(string folder)
    {
        if (!Directory.Exists(folder)) return [];
        var names = Directory.GetFiles(folder, "*", SearchOption.AllDirectories);
        for (var i = 0; i < names.Length; i++) names[i] = Path.GetRelativePath(folder, names[i]).Replace('\\', '/');
        Array.Sort(names, StringComparer.Ordinal);      // every system lists them in another order
        return [.. names];
    }
}

/// <summary>A downloaded bundle, kept packed in memory: its file may be replaced or deleted while something of it is in use.</summary>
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
            if (zip.Entries.Count > MaxFiles) throw new AssetException($"The bundle holds more than {MaxFiles} files");
            long size = 0;
            foreach (var entry in zip.Entries)
            {
                if (entry.FullName.EndsWith('/')) continue;
                if (!IsSafePath(entry.FullName)) throw new AssetException($"The bundle holds a file with a forbidden path: '{entry.FullName}'");
                if (!_entries.TryAdd(entry.FullName, entry)) throw new AssetException($"The bundle holds '{entry.FullName}' twice");
                size += entry.Length;
                if (entry.Length < 0 || size > MaxBytes) throw new AssetException($"The bundle holds more than {MaxBytes >> 20} MB");
            }
        }
        catch (InvalidDataException problem) { throw new AssetException($"The bundle is damaged: {problem.Message}", problem); }
    }

    public IReadOnlyCollection<string> Names => _entries.Keys;
    public bool Has(string name) => _entries.ContainsKey(name);

    public byte[] Read(string name)
    {
        // The archive may promise a small file and hold a huge one: never more than promised is unpacked.
        var entry = _entries[name];
        var content = new byte[entry.Length];
        lock (_entries)     // all entries share one stream, and pictures are read on another thread
        {
            using var stream = entry.Open();
            stream.ReadExactly(content);
            if (stream.ReadByte() >= 0) throw new InvalidDataException("longer than its bundle says");
        }
        return Crc32.HashToUInt32(content) == entry.Crc32 ? content : throw new InvalidDataException("not what was packed");
    }

    private static bool IsSafePath(string path) =>
        path.Length < 256 && path.IndexOfAny(['\\', ':', '\0']) < 0 && !path.Split('/').Any(part => part is "" or "." or "..");
}
