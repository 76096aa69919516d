using System.Diagnostics.CodeAnalysis;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>List of the saved packs, which is itself saved as JSON.</summary>
public sealed class CacheManagerData
{
    /// <summary>Versions of the saved packs, by file name.</summary>
    [AllowNull]
    public Dictionary<string, string?> Versions
    {
        get => field ??= [];
        set;
    }

    /// <summary>Newer versions that have to wait until the old ones are no longer in use.</summary>
    [AllowNull]
    public List<PackToUpdate> PackToUpdates
    {
        get => field ??= [];
        set;
    }
}

public sealed class PackToUpdate
{
    public string OriginalPackPath = "";
    public string UpdatedPackPath = "";
    public string? PackVersion;
}

/// <summary>
/// Knows which packs are cached, and in which versions. A pack without a file counts as missing. Names are paths
/// relative to the folder of the packs.
/// </summary>
public sealed class CacheManager(string prePath, IDataProvider dataProvider, LevelPackCheck levels)
{
    private const string SaveKey = "Kivolane.ResourceManagers.CacheManager";

    private readonly CacheManagerData _data = Load(dataProvider);

    public PackCache Cache { get; } = new(prePath, (name, pack) => FindProblem(name, pack, levels), LogFailure);

    public string GetFilePath(string name) => Cache.PathOf(name);

    public bool IsFileExists(string name) => Cache.Has(name);

    public bool IsResourceExists(string name) => _data.Versions.ContainsKey(name) && IsFileExists(name);

    /// <summary>Returns the version of a pack, or null if the pack is missing.</summary>
    public string? GetVersion(string name) => IsResourceExists(name) ? _data.Versions[name] : null;

    /// <summary>Returns whether this version is already saved beside the old one.</summary>
    public bool IsUpdateSaved(string name, string? version) =>
        _data.PackToUpdates.Exists(update =>
            update.OriginalPackPath == name && update.PackVersion == version && IsFileExists(update.UpdatedPackPath)
        );

    /// <summary>Deletes damaged packs. Has to end before any pack is read.</summary>
    public IEnumerator<Wait> RemoveUnusablePacks() =>
        Cache.RemoveUnusablePacks(
            _data.Versions.Keys.Concat(_data.PackToUpdates.Select(update => update.UpdatedPackPath))
        );

    /// <summary>Saves a pack. Returns false and changes nothing if it cannot be written.</summary>
    public bool SaveToCache(string name, byte[] bytes, string? version)
    {
        if (!Cache.Save(name, bytes))
            return false;
        _data.Versions[name] = version;
        SaveData();
        return true;
    }

    /// <summary>
    /// Saves a newer version beside the current one. Returns false and changes nothing if it cannot be written.
    /// </summary>
    public bool AddToUpdate(string name, byte[] bytes, string? version)
    {
        if (Cache.SaveUpdate(name, LiveOpsUtils.ToDateTimeStringNormalized(version ?? ""), bytes) is not { } updated)
            return false;
        _data.PackToUpdates.RemoveAll(update => update.UpdatedPackPath == updated);
        _data.PackToUpdates.Add(
            new()
            {
                OriginalPackPath = name,
                UpdatedPackPath = updated,
                PackVersion = version,
            }
        );
        SaveData();
        return true;
    }

    /// <summary>Replaces these packs, or all, with their saved updates.</summary>
    /// <returns>Names of the replaced packs.</returns>
    public List<string> ApplyUpdates(IReadOnlyCollection<string>? names = null)
    {
        List<string> applied = [];
        // Applies the oldest update first, so that the newest one remains.
        foreach (var update in _data.PackToUpdates.ToArray())
        {
            if (names?.Contains(update.OriginalPackPath) == false)
                continue;
            if (Cache.ApplyUpdate(update.UpdatedPackPath, update.OriginalPackPath))
            {
                _data.Versions[update.OriginalPackPath] = update.PackVersion;
                applied.Add(update.OriginalPackPath);
            }
            else if (IsFileExists(update.UpdatedPackPath))
                continue; // the file cannot be replaced now, so the update stays for another try
            _data.PackToUpdates.Remove(update);
        }
        if (applied.Count > 0)
            SaveData();
        return applied;
    }

    /// <summary>Deletes all packs except these.</summary>
    public void RemoveUnusedCache(IReadOnlyCollection<string> usedNames)
    {
        foreach (var name in _data.Versions.Keys.Except(usedNames).ToArray())
        {
            _data.Versions.Remove(name);
            Cache.Delete(name);
        }
        RemoveUpdates(update => !usedNames.Contains(update.OriginalPackPath));
        SaveData();
    }

    /// <summary>Deletes saved updates of packs that the service no longer offers.</summary>
    /// <param name="wanted">
    /// Needed versions by the names of their packs. Events that share a pack may need different ones.
    /// </param>
    public void RemoveUnwantedUpdates(ILookup<string, string?> wanted)
    {
        if (
            RemoveUpdates(update =>
                wanted.Contains(update.OriginalPackPath)
                && !wanted[update.OriginalPackPath].Contains(update.PackVersion)
            )
        )
            SaveData();
    }

    private bool RemoveUpdates(Predicate<PackToUpdate> isUnwanted)
    {
        var gone = _data.PackToUpdates.FindAll(isUnwanted);
        foreach (var update in gone)
        {
            _data.PackToUpdates.Remove(update);
            Cache.Delete(update.UpdatedPackPath);
        }
        return gone.Count > 0;
    }

    private static CacheManagerData Load(IDataProvider dataProvider)
    {
        var data = dataProvider.GetValue(SaveKey, new CacheManagerData());
        data.PackToUpdates.RemoveAll(static update =>
            string.IsNullOrEmpty(update.OriginalPackPath) || string.IsNullOrEmpty(update.UpdatedPackPath)
        );
        return data;
    }

    private static string? FindProblem(string name, byte[] pack, LevelPackCheck levels) =>
        name.StartsWith(nameof(LiveOpsResourceType.LevelsPack), StringComparison.Ordinal)
            ? PackChecks.Package(pack) ?? levels.FindProblem(pack)
            : PackChecks.Bundle(pack);

    private static void LogFailure(PackOperation step, string name, Exception problem) =>
        World.Current.Log.Error($"{LiveOpsSettings.Tag} The disk refuses to {step} the pack {name}: {problem.Message}");

    private void SaveData() => dataProvider.SetValue(SaveKey, _data);
}
