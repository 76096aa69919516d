/*
 * Remembers which bundles count as cached, in a set that is read from the list file once, at
 * construction, and then answers lookups from memory. Each add or remove that changes the set
 * rewrites the whole list file under the lock. The bundle files themselves are written and deleted
 * by `KCDSCacheController`, which adds a name only after its file is written.
 */
using KivoChess.Core;

namespace KivoChess.Content;

public interface ICachedContentProvider
{
    bool HasContent(string name);
    void AddContent(string name);
    void RemoveContent(string name);
    string GetContentPath(string name);
}

/// <summary>Keeps the list of cached bundles in a file beside them. Can be used from any thread.</summary>
public sealed class CachedContentProvider : ICachedContentProvider
{
    private const string ListFileName = "kcds_content.data";
    private const string About = nameof(CachedContentProvider);

    private readonly IBinaryDataProvider _files;
    private readonly ContentProblemReporter _problemReporter;
    private readonly HashSet<string> _names;
    private readonly Lock _list = new();

    public CachedContentProvider(IBinaryDataProvider files, ContentProblemReporter problemReporter)
    {
        _files = files;
        _problemReporter = problemReporter;
        // Must come after both fields are set, because `Load` uses them. If it returns null, the
        // set starts empty and no bundle counts as cached.
        _names = [.. Load() ?? []];
    }

    public bool HasContent(string name)
    {
        lock (_list)
            return _names.Contains(name);
    }

    public void AddContent(string name)
    {
        // Adding a name that is already listed does not write the file again.
        lock (_list)
            if (_names.Add(name))
                Save();
    }

    public void RemoveContent(string name)
    {
        lock (_list)
            if (_names.Remove(name))
                Save();
    }

    /// <summary>Returns the path of a cached bundle. Throws if the name leads out of the folder.</summary>
    public string GetContentPath(string name) => _files.GetSaveKey(name);

    private string[]? Load()
    {
        if (!_files.GetData(ListFileName, out var bytes))
            return null;
        if (bytes.Length == 0)
            _problemReporter.Send(GameHandledException.no_data, About, "data is null or empty");
        else if (KCDSCachedContentDataGeneratedContainer.Format.DeserializeContainerSafe(bytes, out var data, out _))
            return data.CachedData;
        return null;
    }

    /// <summary>
    /// Call only with the lock held, because this enumerates the set. After a failed write the
    /// change stays in memory, so the next successful save includes it.
    /// </summary>
    private void Save()
    {
        if (
            !KCDSCachedContentDataGeneratedContainer.Format.SerializeContainerSafe(
                new() { CachedData = [.. _names] },
                out var bytes,
                out _
            ) || !_files.SaveData(ListFileName, bytes)
        )
            _problemReporter.Send(GameHandledException.write_exception, About, "issue with updating file");
    }
}
