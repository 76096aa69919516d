using System.Text;

namespace KivoChess.Formats;

/// <summary>Reads one resource from a package and closes the package again.</summary>
public sealed class SingleResourceKpkPackageParser(Action<Exception>? onProblem = null)
{
    private byte[]? _resourceData;

    public bool Initialize(string packageName, string resourceName) =>
        Initialize(packageName, HashValue.Hash(resourceName));

    public bool Initialize(string packageName, uint resourceHash) =>
        Extract(package => package.Initialize(packageName), resourceHash);

    public bool Initialize(byte[] data, string resourceName) =>
        Extract(package => package.Initialize(data), HashValue.Hash(resourceName));

    /// <summary>Returns the bytes of the resource, or null if the package does not have it.</summary>
    public byte[]? TryGetResourceBytes() => _resourceData;

    public string? TryGetResourceString(Encoding encoding) =>
        _resourceData is null ? null : encoding.GetString(_resourceData);

    // A missing resource is no error. An empty or unreadable one is.
    private bool Extract(Func<SimpleKpkPackageParser, bool> open, uint hash)
    {
        using var package = new SimpleKpkPackageParser(onProblem);
        _resourceData = null;
        if (!open(package))
            return false;
        if (!package.ContainsHash(hash))
            return true;
        _resourceData = package.ResourceBytes(hash) is { Length: > 0 } bytes ? bytes : null;
        return _resourceData is not null;
    }
}
