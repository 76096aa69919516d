using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.DailyChallenge;

/// <summary>A newer pack that waits beside the one in use.</summary>
public sealed class PackToUpdate
{
    public string OriginalPackPath = "", CurrentPackPath = "";
    public string UpdatedAt = "", DcPath = "";
    public uint AwardId;
}

public sealed class CacheManagerData
{
    /// <summary>By month: what the service said of the pack that lies on the disk.</summary>
    public Dictionary<string, DailyChallengeContent> DailyChallengeContents = [];
    public Dictionary<string, PackToUpdate> PacksToUpdates = [];
}

/// <summary>Which months lie on the shelf, in which versions. A newer one takes the old one's place only between two rounds of downloads, so that nobody reads half of each.</summary>
public sealed class DailyChallengeCacheManager
{
    private const string DataKey = "DailyChallengeCacheManager.Data", Folder = "com.kivolane.dailychallenge";

    private readonly IDataProvider _dataProvider;
    private bool _areUnusablePacksRemoved;

    public DailyChallengeCacheManager(IDataProvider dataProvider, DailyChallengeDataController dataController) : this(dataProvider) => MigrateTo270(dataController);

    private DailyChallengeCacheManager(IDataProvider dataProvider) => (_dataProvider, Data) = (dataProvider, Load(dataProvider));

    public CacheManagerData Data { get; }
    public PackCache Cache { get; } = new(SavePath, static (_, pack) => PackChecks.Package(pack), ReportFailure);

    public static string SavePath => Path.Combine(ApplicationUtils.OpsResources, Folder);

    /// <summary>Throws for a name that leads out of the folder.</summary>
    public string GetPath(string name) => Cache.PathOf(name);

    /// <summary>The month can be played.</summary>
    public bool IsPackExist(string monthKey) => IsPackContentExist(monthKey) && Cache.Has(monthKey);

    public bool IsPackContentExist(string monthKey) => Data.DailyChallengeContents.ContainsKey(monthKey);

    /// <summary>What the service called the month's pack when it came; null when there is none.</summary>
    public string? GetVersion(string monthKey) => IsPackExist(monthKey) ? Data.DailyChallengeContents[monthKey].UpdatedAt : null;

    public bool SaveToCache(DailyChallengeContent content, byte[] data)
    {
        if (!Cache.Save(content.Date, data)) return false;
        Data.DailyChallengeContents[content.Date] = content;
        SaveData();
        return true;
    }

    public bool AddToUpdate(byte[] data, DailyChallengeContent content)
    {
        if (Cache.SaveUpdate(content.Date, DailyChallengeUtils.ToDateTimeStringNormalized(content.UpdatedAt), data) is not { } name) return false;
        Data.PacksToUpdates[content.Date] = new()
        {
            OriginalPackPath = content.Date, CurrentPackPath = name, UpdatedAt = content.UpdatedAt, DcPath = content.DcPath, AwardId = content.AwardId,
        };
        SaveData();
        return true;
    }

    /// <summary>Those that waited take their places. One whose file has gone is forgotten, and one that cannot be moved waits on.</summary>
    public void ApplyPackagesUpdate()
    {
        if (Data.PacksToUpdates.Count == 0) return;
        foreach (var (month, update) in Data.PacksToUpdates.ToArray())
        {
            if (Cache.ApplyUpdate(update.CurrentPackPath, update.OriginalPackPath))
                Data.DailyChallengeContents[month] = new() { Date = month, DcPath = update.DcPath, UpdatedAt = update.UpdatedAt, AwardId = update.AwardId };
            else if (Cache.Has(update.CurrentPackPath)) continue;
            Data.PacksToUpdates.Remove(month);
        }
        SaveData();
    }

    /// <summary>Once a run, before anything is fetched: a month that was damaged meanwhile is missing from then on.</summary>
    public IEnumerator<Wait> RemoveUnusablePacks()
    {
        if (_areUnusablePacksRemoved) yield break;
        _areUnusablePacksRemoved = true;
        yield return Wait.For(World.Current.Start(Cache.RemoveUnusablePacks(Data.DailyChallengeContents.Keys.Concat(Data.PacksToUpdates.Values.Select(update => update.CurrentPackPath)))));
    }

    /// <summary>Forgets the packs of all other months, together with their files.</summary>
    public void RemoveUnusedCache(params IReadOnlyCollection<string> usedPackages)
    {
        foreach (var month in Data.DailyChallengeContents.Keys.Except(usedPackages).ToArray())
        {
            Data.DailyChallengeContents.Remove(month);
            Cache.Delete(month);
        }
        foreach (var (month, update) in Data.PacksToUpdates.Where(pair => !usedPackages.Contains(pair.Value.OriginalPackPath)).ToArray())
        {
            Data.PacksToUpdates.Remove(month);
            Cache.Delete(update.CurrentPackPath);
        }
        SaveData();
    }

    /// <summary>Forgets all packs, before anybody uses them.</summary>
    public static void RemoveAllCache(IDataProvider dataProvider) => new DailyChallengeCacheManager(dataProvider).RemoveUnusedCache();

    public void SaveData() => _dataProvider.SetValue(DataKey, Data);

    private static void ReportFailure(PackOperation step, string name, Exception problem)
    {
        var (code, what) = (step switch { PackOperation.Save => ErrorCode.WriteToFile, PackOperation.Replace => ErrorCode.ApplyUpdates, _ => ErrorCode.DeleteFile }, problem.GetType().Name);
        DailyChallengeAnalytics.DailyChallengeError(code, step == PackOperation.Replace ? what : $"{name}::{what}", ErrorType.os);
    }

    private static CacheManagerData Load(IDataProvider dataProvider)
    {
        var data = dataProvider.GetValue(DataKey, new CacheManagerData());
        data.DailyChallengeContents ??= [];
        data.PacksToUpdates ??= [];
        foreach (var (key, content) in data.DailyChallengeContents.ToArray())
            if (content is null) data.DailyChallengeContents.Remove(key);
        foreach (var (key, update) in data.PacksToUpdates.ToArray())
            if (string.IsNullOrEmpty(update?.CurrentPackPath) || string.IsNullOrEmpty(update.OriginalPackPath)) data.PacksToUpdates.Remove(key);
        return data;
    }

    /// <summary>Earlier releases kept the packs among the saved data.</summary>
    private static void MigrateTo270(DailyChallengeDataController dataController)
    {
        if (dataController.Data.IsCompletedFileMigrationFor270) return;
        dataController.CompleteMigrationFor270();
        var old = Path.Combine(ApplicationUtils.PersistentDirectory, "Kivolane", Folder);
        if (!Directory.Exists(old)) return;
        try
        {
            if (Directory.Exists(SavePath)) Directory.Delete(SavePath, recursive: true);
            Directory.CreateDirectory(Path.GetDirectoryName(SavePath)!);
            Directory.Move(old, SavePath);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            // They are fetched again.
            World.Current.Log.Warn($"The packs of an earlier release stay where they are: {problem.Message}");
        }
    }
}
