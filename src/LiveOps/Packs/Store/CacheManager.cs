using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.LiveOps;

/// <summary>Kept as JSON.</summary>
public sealed class CacheManagerData
{
    /// <summary>By the name of the pack's file.</summary>
    public Dictionary<string, string?> Versions = [];

    /// <summary>Check sums, by the name of the pack's file. Earlier releases kept none.</summary>
    public Dictionary<string, uint> Sums = [];

    /// <summary>Newer versions that wait until nobody uses the old ones any more.</summary>
    public List<PackToUpdate> PackToUpdates = [];
}

public sealed class PackToUpdate
{
    public string OriginalPackPath = "";
    public string UpdatedPackPath = "";
    public string? PackVersion;
}

/// <summary>
/// Which packs lie on the disk, and in which version. A version whose file has gone or was damaged counts as missing. Names are paths below the folder of the
/// packs.
/// </summary>
public sealed class CacheManager(string prePath, IDataProvider dataProvider)
{
    private const string SaveKey = "Kivolane.ResourceManagers.CacheManager";

    private readonly CacheManagerData _data = dataProvider.GetValue(SaveKey, new CacheManagerData());
    private readonly HashSet<string> _whole = [];       // as far as this run has looked

    private static Files Files => World.Current.Files;

    public string GetFilePath(string name) => Path.Combine(prePath, name);
    public bool IsFileExists(string name) => File.Exists(GetFilePath(name));
    public bool IsResourceExists(string name) => _data.Versions.ContainsKey(name) && IsFileExists(name) && IsWhole(name);

    /// <summary>Null without the pack.</summary>
    public string? GetVersion(string name) => IsResourceExists(name) ? _data.Versions[name] : null;

    /// <summary>Whether this version lies beside the old one already.</summary>
    public bool IsWaiting(string name, string? version) => _data.PackToUpdates.Exists(update => update.OriginalPackPath == name && update.PackVersion == version && IsFileExists(update.UpdatedPackPath));

    /// <summary>False if the disk refuses; nothing has changed then.</summary>
    public bool SaveToCache(string name, byte[] bytes, string? version)
    {
        if (!Write(name, bytes)) return false;
        _data.Versions[name] = version;
        SaveData();
        return true;
    }

    /// <inheritdoc cref="SaveToCache"/>
    public bool AddToUpdate(string name, byte[] bytes, string? version)
    {
        var updated = $"{name}_{LiveOpsUtils.ToDateTimeStringNormalized(version ?? "")}";
        if (!Write(updated, bytes)) return false;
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
            if (ApplyPackUpdate(update)) applied.Add(update.OriginalPackPath);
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
            Delete(name);
        }
        foreach (var update in _data.PackToUpdates.Where(update => !usedNames.Contains(update.OriginalPackPath)).ToArray())
        {
            _data.PackToUpdates.Remove(update);
            Delete(update.UpdatedPackPath);
        }
        SaveData();
    }

    public void RemoveFromCache(string name)
    {
        if (!_data.Versions.Remove(name)) return;
        Delete(name);
        SaveData();
    }

    private bool ApplyPackUpdate(PackToUpdate update)
    {
        if (!IsFileExists(update.UpdatedPackPath)) return false;
        try { File.Move(GetFilePath(update.UpdatedPackPath), GetFilePath(update.OriginalPackPath), overwrite: true); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            World.Current.Log.Error(problem);
            return false;
        }
        _data.Versions[update.OriginalPackPath] = update.PackVersion;
        if (_data.Sums.Remove(update.UpdatedPackPath, out var sum)) _data.Sums[update.OriginalPackPath] = sum;
        else _data.Sums.Remove(update.OriginalPackPath);
        _whole.Remove(update.OriginalPackPath);
        return true;
    }

    private bool Write(string name, byte[] bytes)
    {
        var path = GetFilePath(name);
        if (Directory.Exists(path)) Files.SetAside(path, "it is a folder");
        try { Files.Write(path, bytes); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            World.Current.Log.Error($"{LiveOpsSettings.Tag} The pack {name} cannot be kept: {problem.Message}");
            return false;
        }
        _data.Sums[name] = CrcCalculator.GetCrc(bytes);
        _whole.Add(name);
        return true;
    }

    /// <summary>A pack can be damaged in one picture only, and would be found out when the player opens the event.</summary>
    private bool IsWhole(string name)
    {
        if (_whole.Contains(name) || !_data.Sums.TryGetValue(name, out var sum)) return true;
        try
        {
            if (CrcCalculator.GetCrc(File.ReadAllBytes(GetFilePath(name))) == sum) return _whole.Add(name);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { World.Current.Log.Warn(problem.Message); }
        return false;
    }

    private void Delete(string name)
    {
        _data.Sums.Remove(name);
        try { File.Delete(GetFilePath(name)); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { World.Current.Log.Error(problem); }
    }

    private void SaveData() => dataProvider.SetValue(SaveKey, _data);
}
