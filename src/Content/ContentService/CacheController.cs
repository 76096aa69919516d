using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>
/// Caches the resources of the content service on disk: a file for each, and a small one beside it with its version. No
/// method throws. Methods that read or write whole resources are slow, so they should be called on other threads.
/// </summary>
public sealed class CacheController
{
    private const string _CachedFolderPath = "kams_cache";
    private const string _KivolaneMetaFormat = ".klm";
    private const string _CoordCacheFileName = "coord";

    private readonly IJsonProvider _jsonProvider;
    private readonly ContentProblemReporter _problemReporter;
    private readonly Files _files = World.Current.Files;
    private readonly StoreFolder _folder;

    /// <summary>Prevents a resource and its metadata from being changed separately.</summary>
    private readonly Lock _lock = new();

    public CacheController(IJsonProvider jsonProvider, ContentProblemReporter problemReporter)
    {
        _jsonProvider = jsonProvider;
        _problemReporter = problemReporter;
        _folder = new(Path.Combine(_files.Data, _CachedFolderPath));
        World.Current.RegisterTask(Task.Run(RemoveExpired));
    }

    public bool IsResourceCached(string resourceId) => ProvideResourcePath(resourceId, out _);

    public bool ProvideResourcePath(string resourceId, [NotNullWhen(true)] out string? path)
    {
        path = ValidateResourceId(resourceId) ? _folder.PathOf(resourceId) : null;
        if (!File.Exists(path))
            path = null;
        return path is not null;
    }

    /// <summary>
    /// Returns the version of the cached resource, or "" if it is missing or damaged. The service then sends the
    /// resource again.
    /// </summary>
    public string ReadETag(string resourceId)
    {
        lock (_lock)
            return
                ProvideResourcePath(resourceId, out var path)
                && GetCachedResourceMeta(resourceId) is { ETag: { } tag }
                && ReadFile(path) is { } content
                && MatchesETag(content, tag)
                ? tag
                : "";
    }

    /// <summary>Returns the content, or null if the resource is missing or damaged.</summary>
    public byte[]? ReadResource(string resourceId)
    {
        lock (_lock)
        {
            if (!ProvideResourcePath(resourceId, out var path) || ReadFile(path) is not { } content)
                return null;
            var meta = GetCachedResourceMeta(resourceId) ?? new();
            if (!MatchesETag(content, meta.ETag))
                return null;
            meta.LastAccessTimeUtc = Now();
            WriteMeta(resourceId, meta);
            return content;
        }
    }

    /// <summary>Saves a resource and replaces its older version. Returns false if this fails.</summary>
    public bool CacheResource(string resourceId, byte[] content, string? eTag, int expirationSeconds)
    {
        if (!ValidateResourceId(resourceId))
            return false;
        // The content is written first. If the game ends before the metadata is written, the old tag only causes
        // another download.
        lock (_lock)
            return Write(resourceId, _folder.PathOf(resourceId), content)
                && WriteMeta(
                    resourceId,
                    new()
                    {
                        ETag = string.IsNullOrEmpty(eTag) ? null : eTag,
                        ExpirationSeconds = Math.Max(0, expirationSeconds),
                        LastAccessTimeUtc = Now(),
                    }
                );
    }

    public void UpdateResourceExpirationSeconds(string resourceId, int expirationSeconds)
    {
        lock (_lock)
        {
            if (GetCachedResourceMeta(resourceId) is not { } meta || meta.ExpirationSeconds == expirationSeconds)
                return;
            meta.ExpirationSeconds = expirationSeconds;
            WriteMeta(resourceId, meta);
        }
    }

    public void ClearCachedResource(string resourceId)
    {
        if (!ValidateResourceId(resourceId))
            return;
        lock (_lock)
        {
            Delete(resourceId, MetaPathOf(resourceId));
            Delete(resourceId, _folder.PathOf(resourceId));
        }
    }

    public CachedResourceMeta? GetCachedResourceMeta(string resourceId)
    {
        if (!ValidateResourceId(resourceId) || ReadFile(MetaPathOf(resourceId)) is not { Length: > 0 } text)
            return null;
        if (!File.Exists(_folder.PathOf(resourceId)))
        {
            Delete(resourceId, MetaPathOf(resourceId));
            return null;
        }
        try
        {
            return _jsonProvider.FromJson<CachedResourceMeta>(Encoding.UTF8.GetString(text));
        }
        catch (Exception problem)
        {
            _problemReporter.Send(GameHandledException.parse_error, resourceId, problem.Message);
            Delete(resourceId, MetaPathOf(resourceId));
            return null;
        }
    }

    /// <summary>
    /// Saves the list of mirrors. Does not wait until the disk has written everything, because it is called from the
    /// main thread.
    /// </summary>
    public void CacheCoord(string coordContent) =>
        Write(
            _CoordCacheFileName,
            _folder.PathOf(_CoordCacheFileName),
            Encoding.UTF8.GetBytes(coordContent),
            flushes: false
        );

    public void ClearCoordsContent() => Delete(_CoordCacheFileName, _folder.PathOf(_CoordCacheFileName));

    public bool GetCoordsContent(out string content)
    {
        var kept = ReadFile(_folder.PathOf(_CoordCacheFileName));
        content = kept is null ? "" : Encoding.UTF8.GetString(kept);
        return kept is not null;
    }

    /// <summary>
    /// Returns whether the content matches its version. A version with 64 hexadecimal digits is a SHA-256 hash. All
    /// others match any content.
    /// </summary>
    internal static bool MatchesETag(byte[] content, string? eTag)
    {
        var tag = eTag?.Trim('"');
        return tag?.Length != 64
            || !tag.All(char.IsAsciiHexDigit)
            || tag.Equals(Convert.ToHexString(SHA256.HashData(content)), StringComparison.OrdinalIgnoreCase);
    }

    private bool ValidateResourceId(string? resourceId)
    {
        var mistake = resourceId switch
        {
            null or "" => "Validate resource id failed - resourceId is null or empty",
            _ when resourceId.EndsWith(_KivolaneMetaFormat, StringComparison.Ordinal) =>
                "Resource can't have format .klm",
            _CoordCacheFileName => $"Resource id cant be equal to coords filename: {_CoordCacheFileName}",
            _ when !IsPathInsideCacheFolder(resourceId) => "The file of the resource would be outside the cache",
            _ => null,
        };
        if (mistake is not null)
            _problemReporter.Send(GameHandledException.invalid_value, resourceId ?? "", mistake);
        return mistake is null;
    }

    private bool IsPathInsideCacheFolder(string resourceId)
    {
        try
        {
            return _folder.PathOf(resourceId).Length > 0;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    private string MetaPathOf(string resourceId) => _folder.PathOf(resourceId) + _KivolaneMetaFormat;

    private static string Now() => ETime.UtcNow.ToString(CultureInfo.InvariantCulture);

    private bool WriteMeta(string resourceId, CachedResourceMeta meta) =>
        Write(resourceId, MetaPathOf(resourceId), Encoding.UTF8.GetBytes(_jsonProvider.ToJson(meta)));

    private byte[]? ReadFile(string path)
    {
        try
        {
            return _files.Read(path);
        }
        catch (Exception problem)
        {
            _problemReporter.Send(GameHandledException.read_exception, path, problem.Message);
            return null;
        }
    }

    private bool Write(string about, string path, byte[] content, bool flushes = true)
    {
        try
        {
            _files.Write(path, content, flushes);
            return true;
        }
        catch (Exception problem)
        {
            _problemReporter.Send(GameHandledException.write_exception, about, problem.Message);
            return false;
        }
    }

    private void Delete(string about, string path)
    {
        try
        {
            if (File.Exists(path))
                File.Delete(path);
        }
        catch (Exception problem)
        {
            _problemReporter.Send(GameHandledException.delete_exeption, about, problem.Message);
        }
    }

    /// <summary>Deletes expired resources when the game starts, except those in subfolders.</summary>
    private void RemoveExpired()
    {
        if (!Directory.Exists(_folder.Path))
            return;
        var now = ETime.UtcNow;
        foreach (var id in Directory.EnumerateFiles(_folder.Path).Select(Path.GetFileName).OfType<string>())
        {
            if (
                id.EndsWith(_CoordCacheFileName, StringComparison.Ordinal)
                || id.EndsWith(_KivolaneMetaFormat, StringComparison.Ordinal)
            )
                continue;
            lock (_lock)
                if (
                    GetCachedResourceMeta(id) is { ExpirationSeconds: > 0 } meta
                    && DateTime.TryParse(meta.LastAccessTimeUtc, CultureInfo.InvariantCulture, out var used)
                    && (now - used).TotalSeconds >= meta.ExpirationSeconds
                )
                    ClearCachedResource(id);
        }
    }
}
