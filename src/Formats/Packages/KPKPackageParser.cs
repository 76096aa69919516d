using System.Text;
using Newtonsoft.Json;

namespace KivoChess.Formats;

/// <summary>
/// Reads resource packages (".kpk") with levels, pictures and texts. Resources are found by the hash of their names.
/// </summary>
public sealed class KPKPackageParser(Action<Exception>? onProblem = null) : CategorizedQuickKpkPackageParser(onProblem)
{
    private readonly Action<Exception>? _onProblem = onProblem;

    /// <summary>Reads every resource once, and returns false if one is damaged.</summary>
    public bool CanReadAll() => ResourceHashes.All(hash => TryGetResourceBytes(hash, out _));

    /// <summary>
    /// Writes all resources to the paths in the package's manifest. Returns false if it has no manifest.
    /// </summary>
    public bool UnpackByContentFile(string destination)
    {
        if (FindManifest() is not { } content)
            return false;
        var folder = new StoreFolder(destination);
        foreach (var resource in content.Resources)
            Unpack(HashValue.Hash(resource.Name), folder.PathOf(resource.Path.TrimStart('/')));
        return true;
    }

    /// <summary>Writes every resource to a file that is named after its hash.</summary>
    public void UnpackByHashes(string destination)
    {
        foreach (uint hash in ResourceHashes)
            Unpack(hash, Path.Combine(destination, $"{hash}"));
    }

    // Unlike the base class, accepts a package without resources. Even then, the format requires more bytes than the
    // headers for one resource take.
    protected override bool IsLongEnough(KPKFileHeader header, long length) =>
        DataOffset(header) <= length && DataOffset(header with { ResourcesCount = 1 }) < length;

    private void Unpack(uint hash, string path)
    {
        byte[] bytes = ResourceBytes(hash)
            ?? throw new InvalidDataException($"The resource {hash} of the package cannot be read.");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllBytes(path, bytes);
    }

    // Finds the manifest by its name, or by its content if it was packed under another name.
    private KpkContentData? FindManifest()
    {
        uint named = HashValue.Hash(KpkContentData.ResourceName);
        return ContainsHash(named)
            ? ReadManifest(named, reportsProblems: true)
            : ResourceHashes
                .Select(hash => ReadManifest(hash, reportsProblems: false))
                .FirstOrDefault(content => content?.Resources.Count > 0);
    }

    private KpkContentData? ReadManifest(uint hash, bool reportsProblems)
    {
        try
        {
            return TryGetResourceString(hash, Encoding.UTF8, out string? json)
                ? JsonConvert.DeserializeObject<KpkContentData>(json)
                : null;
        }
        catch (JsonException problem)
        {
            if (reportsProblems)
                _onProblem?.Invoke(problem);
            return null;
        }
    }
}
