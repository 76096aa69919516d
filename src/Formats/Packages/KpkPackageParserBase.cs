using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace KivoChess.Formats;

/// <summary>
/// Reads a resource package. Keeps its headers in memory, and reads a resource from the file at each request. Methods
/// return false or null if no package is open. Only for the main thread, because all requests share one stream.
/// </summary>
/// <param name="onProblem">Called with the exception if a package cannot be opened.</param>
public abstract class KpkPackageParserBase(Action<Exception>? onProblem) : IDisposable
{
    private Stream? _resourceStream;
    private KPKFileHeader _kpkFileHeader;
    private long _dataOffset;
    private uint[] _offsets = [];

    public bool Initialize(string packageName) => Open(() => File.OpenRead(packageName));

    /// <summary>Opens a package in memory, without copying the bytes.</summary>
    public bool Initialize(byte[] data) => Open(() => new MemoryStream(data, writable: false));

    public void Dispose()
    {
        _resourceStream?.Dispose();
        _resourceStream = null;
        GC.SuppressFinalize(this);
    }

    public byte[]? ResourceBytes(string resName) => ResourceBytes(HashValue.Hash(resName));

    public byte[]? ResourceBytes(uint hashName) =>
        TryGetResourceBytes(hashName, out byte[]? resource) ? resource : null;

    public bool TryGetResourceBytes(uint assetHash, [NotNullWhen(true)] out byte[]? resource)
    {
        resource = null;
        if (_resourceStream is not { } package || GetResourceHeader(assetHash) is not { } header)
            return false;
        try
        {
            resource =
                _kpkFileHeader.DataType == KPKDataType.Compressed
                    ? Inflate(Read(package, header.Offset, PackedLength(package, header)), header.Length)
                    : Read(package, header.Offset, header.Length);
        }
        catch (Exception problem) when (problem is IOException or InvalidDataException)
        {
            return false;
        }
        return resource is not null;
    }

    public bool TryGetResourceString(string assetName, Encoding encoding, [NotNullWhen(true)] out string? resource) =>
        TryGetResourceString(HashValue.Hash(assetName), encoding, out resource);

    public bool TryGetResourceString(uint assetHash, Encoding encoding, [NotNullWhen(true)] out string? resource)
    {
        resource = TryGetResourceBytes(assetHash, out byte[]? bytes) ? encoding.GetString(bytes) : null;
        return resource is not null;
    }

    public bool ContainsHash(uint hashName) => GetResourceHeader(hashName) is not null;

    /// <summary>Returns the first header with this hash, or null.</summary>
    protected abstract KPKResourceHeader? GetResourceHeader(uint hashName);

    /// <summary>Replaces the headers of an earlier package. The new ones come in the order of the file.</summary>
    protected abstract void HandleResources(IEnumerable<KPKResourceHeader> headers);

    protected virtual void HandleCategories(IEnumerable<KPKCategoryHeader> headers) { }

    /// <summary>
    /// Returns whether a file of this length can contain everything that its header announces. Called before anything
    /// else is read.
    /// </summary>
    protected virtual bool IsLongEnough(KPKFileHeader header, long length) =>
        header.ResourcesCount > 0 && DataOffset(header) < length;

    protected static long DataOffset(KPKFileHeader header) =>
        KPKFileHeader.Size
        + (long)KPKCategoryHeader.Size * header.CategoriesCount
        + (long)KPKResourceHeader.Size * header.ResourcesCount;

    private bool Open(Func<Stream> open)
    {
        Dispose();
        Stream? package = null;
        try
        {
            package = open();
            if (!ReadHeaders(package))
                return false;
            _resourceStream = package;
            return true;
        }
        catch (Exception problem)
        {
            onProblem?.Invoke(problem);
            return false;
        }
        finally
        {
            if (_resourceStream is null)
                package?.Dispose();
        }
    }

    private bool ReadHeaders(Stream package)
    {
        if (package.Length <= KPKFileHeader.Size)
            return false;
        using var reader = new BinaryReader(package, Encoding.UTF8, leaveOpen: true);
        if (KPKFileHeader.Read(reader) is not { } header || !IsLongEnough(header, package.Length))
            return false;
        HandleCategories(Headers(reader, header.CategoriesCount, KPKCategoryHeader.Read));
        package.Position = DataOffset(header with { ResourcesCount = 0 });
        KPKResourceHeader[] resources = [.. Headers(reader, header.ResourcesCount, KPKResourceHeader.Read)];
        HandleResources(resources);
        _offsets = [.. resources.Select(resource => resource.Offset).Order()];
        _kpkFileHeader = header;
        _dataOffset = DataOffset(header);
        return true;
    }

    private static IEnumerable<T> Headers<T>(BinaryReader reader, uint count, Func<BinaryReader, T> read)
    {
        for (uint i = 0; i < count; i++)
            yield return read(reader);
    }

    private byte[]? Read(Stream package, uint offset, long length)
    {
        long start = _dataOffset + offset;
        if (length < 0 || start + length > package.Length)
            return null;
        package.Position = start;
        byte[] bytes = new byte[length];
        package.ReadExactly(bytes);
        return bytes;
    }

    // Computes the compressed length, which is not stored, from the start of the next resource. In a damaged package,
    // this can be after the end of the file.
    private long PackedLength(Stream package, KPKResourceHeader header)
    {
        int next = Array.FindIndex(_offsets, offset => offset > header.Offset);
        long end = package.Length - _dataOffset;
        return (next < 0 ? end : Math.Min(end, _offsets[next])) - header.Offset;
    }

    // Searches all bytes for the checksum of the resource, not only the last ones. If a header is damaged, the bytes
    // can contain the next resource as well.
    private static byte[]? Inflate(byte[]? packed, uint length)
    {
        if (length == 0)
            return [];
        if (packed is null || length > GZipUtils.MaxBytes)
            return null;
        byte[] resource = GZipUtils.Inflate(packed, length, length);
        return resource.Length == length && packed.AsSpan().IndexOf(GZipUtils.TrailerOf(resource)) >= 0
            ? resource
            : null;
    }
}
