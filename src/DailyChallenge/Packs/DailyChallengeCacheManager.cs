using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>A newer pack that is saved beside the current one.</summary>
public sealed class PackToUpdate
{
    public string OriginalPackPath = "";
    public string CurrentPackPath = "";
    public string UpdatedAt = "";
    public string DcPath = "";
    public uint AwardId;
}

public sealed class CacheManagerData
{
    /// <summary>The service's data about each saved pack, by month.</summary>
    public Dictionary<string, DailyChallengeContent> DailyChallengeContents = [];
    public Dictionary<string, PackToUpdate> PacksToUpdates = [];
}

/// <summary>
/// Keeps the downloaded packs, one for each month. A newer version replaces the old one only between downloads, so that
/// no reader gets half of each.
/// </summary>
public sealed class DailyChallengeCacheManager
{
    private const string DataKey = "DailyChallengeCacheManager.Data";
    private const string Folder = "com.kivolane.dailychallenge";

    private readonly IDataProvider _dataProvider;
    private bool _areUnusablePacksRemoved;

    public DailyChallengeCacheManager(IDataProvider dataProvider, DailyChallengeDataController dataController)
        : this(dataProvider) => MigrateTo270(dataController);

    private DailyChallengeCacheManager(IDataProvider dataProvider)
    {
        _dataProvider = dataProvider;
        Data = Load(dataProvider);
    }

    public CacheManagerData Data { get; }
    public PackCache Cache { get; } = new(SavePath, static (_, pack) => PackChecks.Package(pack), ReportFailure);

    public static string SavePath => Path.Combine(ApplicationUtils.OpsResources, Folder);

    /// <summary>Returns the path of a pack's file. Throws an exception if the name leads out of the folder.</summary>
    public string GetPath(string name) => Cache.PathOf(name);

    /// <summary>Returns whether the month can be played.</summary>
    public bool IsPackExist(string monthKey) => IsPackContentExist(monthKey) && Cache.Has(monthKey);

    public bool IsPackContentExist(string monthKey) => Data.DailyChallengeContents.ContainsKey(monthKey);

    /// <summary>Returns the version of the month's pack, or null if there is none.</summary>
    public string? GetVersion(string monthKey) =>
        IsPackExist(monthKey) ? Data.DailyChallengeContents[monthKey].UpdatedAt : null;

    public bool SaveToCache(DailyChallengeContent content, byte[] data)
    {
        if (!Cache.Save(content.Date, data))
            return false;
        Data.DailyChallengeContents[content.Date] = content;
        SaveData();
        return true;
    }

    public bool AddToUpdate(byte[] data, DailyChallengeContent content)
    {
        if (
            Cache.SaveUpdate(content.Date, DailyChallengeUtils.ToDateTimeStringNormalized(content.UpdatedAt), data)
            is not { } name
        )
            return false;
        Data.PacksToUpdates[content.Date] = new()
        {
            OriginalPackPath = content.Date,
            CurrentPackPath = name,
            UpdatedAt = content.UpdatedAt,
            DcPath = content.DcPath,
            AwardId = content.AwardId,
        };
        SaveData();
        return true;
    }

    /// <summary>
    /// Replaces the current packs with their saved updates. An update is dropped if its file is missing, and stays if
    /// it cannot be moved.
    /// </summary>
    public void ApplyPackagesUpdate()
    {
        if (Data.PacksToUpdates.Count == 0)
            return;
        foreach (var (month, update) in Data.PacksToUpdates.ToArray())
        {
            if (Cache.ApplyUpdate(update.CurrentPackPath, update.OriginalPackPath))
                Data.DailyChallengeContents[month] = new()
                {
                    Date = month,
                    DcPath = update.DcPath,
                    UpdatedAt = update.UpdatedAt,
                    AwardId = update.AwardId,
                };
            else if (Cache.Has(update.CurrentPackPath))
                continue;
            Data.PacksToUpdates.Remove(month);
        }
        SaveData();
    }

    /// <summary>Deletes damaged packs, once in each run. Has to end before anything is downloaded.</summary>
    public IEnumerator<Wait> RemoveUnusablePacks()
    {
        if (_areUnusablePacksRemoved)
            yield break;
        _areUnusablePacksRemoved = true;
        yield return Wait.For(
            World.Current.Start(
                Cache.RemoveUnusablePacks(
                    Data.DailyChallengeContents.Keys.Concat(
                        Data.PacksToUpdates.Values.Select(update => update.CurrentPackPath)
                    )
                )
            )
        );
    }

    /// <summary>Deletes the packs of all months except these.</summary>
    public void RemoveUnusedCache(params IReadOnlyCollection<string> usedPackages)
    {
        foreach (var month in Data.DailyChallengeContents.Keys.Except(usedPackages).ToArray())
        {
            Data.DailyChallengeContents.Remove(month);
            Cache.Delete(month);
        }
        foreach (
            var (month, update) in Data
                .PacksToUpdates.Where(pair => !usedPackages.Contains(pair.Value.OriginalPackPath))
                .ToArray()
        )
        {
            Data.PacksToUpdates.Remove(month);
            Cache.Delete(update.CurrentPackPath);
        }
        SaveData();
    }

    /// <summary>Deletes all packs. Must be called before any of them is used.</summary>
    public static void RemoveAllCache(IDataProvider dataProvider) =>
        new DailyChallengeCacheManager(dataProvider).RemoveUnusedCache();

    public void SaveData() => _dataProvider.SetValue(DataKey, Data);

    private static void ReportFailure(PackOperation step, string name, Exception problem)
    {
        var (code, what) = (
            step switch
            {
                PackOperation.Save => ErrorCode.WriteToFile,
                PackOperation.Replace => ErrorCode.ApplyUpdates,
                _ => ErrorCode.DeleteFile,
            },
            problem.GetType().Name
        );
        DailyChallengeAnalytics.DailyChallengeError(
            code,
            step == PackOperation.Replace ? what : $"{name}::{what}",
            ErrorType.os
        );
    }

    private static CacheManagerData Load(IDataProvider dataProvider)
    {
        var data = dataProvider.GetValue(DataKey, new CacheManagerData());
        data.DailyChallengeContents ??= [];
        data.PacksToUpdates ??= [];
        foreach (var (key, content) in data.DailyChallengeContents.ToArray())
            if (content is null)
                data.DailyChallengeContents.Remove(key);
        foreach (var (key, update) in data.PacksToUpdates.ToArray())
            if (string.IsNullOrEmpty(update?.CurrentPackPath) || string.IsNullOrEmpty(update.OriginalPackPath))
                data.PacksToUpdates.Remove(key);
        return data;
    }

    /// <summary>Moves the packs from the folder of an earlier release.</summary>
    private static void MigrateTo270(DailyChallengeDataController dataController)
    {
        if (dataController.Data.IsCompletedFileMigrationFor270)
            return;
        dataController.CompleteMigrationFor270();
        var old = Path.Combine(ApplicationUtils.PersistentDirectory, "Kivolane", Folder);
        if (!Directory.Exists(old))
            return;
        try
        {
            if (Directory.Exists(SavePath))
                Directory.Delete(SavePath, recursive: true);
            Directory.CreateDirectory(Path.GetDirectoryName(SavePath)!);
            Directory.Move(old, SavePath);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // The packs will be downloaded again.
            World.Current.Log.Warn(
                $"The packs of an earlier release cannot be moved and will be downloaded again: {problem.Message}"
            );
        }
    }
}
