using System.Diagnostics.CodeAnalysis;
using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Kept as JSON.</summary>
public sealed class CacheManagerData
{
    /// <summary>By the name of the pack's file.</summary>
    [AllowNull] public Dictionary<string, string?> Versions { get => field ??= []; set; }

    /// <summary>Newer versions that wait until nobody uses the old ones any more.</summary>
    [AllowNull] public List<PackToUpdate> PackToUpdates { get => field ??= []; set; }
}

public sealed class PackToUpdate
{
    public string OriginalPackPath = "";
    public string UpdatedPackPath = "";
    public string? PackVersion;
}

/// <summary>Which packs lie on the shelf, and in which versions. One whose file has gone counts as missing. Names are paths below the folder of the packs.</summary>
public sealed class CacheManager(string prePath, IDataProvider dataProvider, LevelPackCheck levels)
{
    private const string SaveKey = "Kivolane.ResourceManagers.CacheManager";

    private readonly CacheManagerData _data = Load(dataProvider);

    public PackCache Cache { get; } = new(prePath, (name, pack) => FindProblem(name, pack, levels), LogFailure);

    public string GetFilePath(string name) => Cache.PathOf(name);
    public bool IsFileExists(string name) => Cache.Has(name);
    public bool IsResourceExists(string name) => _data.Versions.ContainsKey(name) && IsFileExists(name);

    /// <summary>Null without the pack.</summary>
    public string? GetVersion(string name) => IsResourceExists(name) ? _data.Versions[name] : null;

    /// <summary>Whether this version lies beside the old one already.</summary>
    public bool IsUpdateSaved(string name, string? version) =>
        _data.PackToUpdates.Exists(update => update.OriginalPackPath == name && update.PackVersion == version && IsFileExists(update.UpdatedPackPath));

    /// <summary>To be waited for before anything is read: a pack that was damaged meanwhile is missing from then on.</summary>
    public IEnumerator<Wait> RemoveUnusablePacks() => Cache.RemoveUnusablePacks(_data.Versions.Keys.Concat(_data.PackToUpdates.Select(update => update.UpdatedPackPath)));

    /// <summary>False if the disk refuses; nothing has changed then.</summary>
    public bool SaveToCache(string name, byte[] bytes, string? version)
    {
        if (!Cache.Save(name, bytes)) return false;
        _data.Versions[name] = version;
        SaveData();
        return true;
    }

    /// <inheritdoc cref="SaveToCache"/>
    public bool AddToUpdate(string name, byte[] bytes, string? version)
    {
        if (Cache.SaveUpdate(name, LiveOpsUtils.ToDateTimeStringNormalized(version ?? ""), bytes) is not { } updated) return false;
        _data.PackToUpdates.RemoveAll(update => update.UpdatedPackPath == updated);
        _data.PackToUpdates.Add(new() { OriginalPackPath = name, UpdatedPackPath = updated, PackVersion = version });
        SaveData();
        return true;
    }

    /// <summary>Puts the waiting versions in place, of these packs or of all.</summary>
    /// <returns>The packs that are different now.</returns>
    public List<string> ApplyUpdates(IReadOnlyCollection<string>? names = null)
    {
        List<string> applied = [];
        // In the order in which they came: the last one is the newest.
        foreach (var update in _data.PackToUpdates.ToArray())
        {
            if (names?.Contains(update.OriginalPackPath) == false) continue;
            if (Cache.ApplyUpdate(update.UpdatedPackPath, update.OriginalPackPath))
            {
                _data.Versions[update.OriginalPackPath] = update.PackVersion;
                applied.Add(update.OriginalPackPath);
            }
            else if (IsFileExists(update.UpdatedPackPath)) continue;      // the disk refuses: another time
            _data.PackToUpdates.Remove(update);
        }
        if (applied.Count > 0) SaveData();
        return applied;
    }

    /// <summary>Deletes everything that is not one of these packs.</summary>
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

    /// <summary>The service has taken back what waits beside one of these packs, unless it is a version that is wanted.</summary>
    /// <param name="wanted">Versions by the names of their packs. Events that share a pack may want different ones.</param>
    public void RemoveUnwantedUpdates(ILookup<string, string?> wanted)
    {
        if (RemoveUpdates(update => wanted.Contains(update.OriginalPackPath) && !wanted[update.OriginalPackPath].Contains(update.PackVersion))) SaveData();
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
        data.PackToUpdates.RemoveAll(static update => string.IsNullOrEmpty(update.OriginalPackPath) || string.IsNullOrEmpty(update.UpdatedPackPath));
        return data;
    }

    private static string? FindProblem(string name, byte[] pack, LevelPackCheck levels) =>
        name.StartsWith(nameof(LiveOpsResourceType.LevelsPack), StringComparison.Ordinal) ? PackChecks.Package(pack) ?? levels.FindProblem(pack) : PackChecks.Bundle(pack);

    private static void LogFailure(PackOperation step, string name, Exception problem) =>
        World.Current.Log.Error($"{LiveOpsSettings.Tag} The disk refuses to {step} the pack {name}: {problem.Message}");

    private void SaveData() => dataProvider.SetValue(SaveKey, _data);
}
