using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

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

/// <summary>The packs on the disk, one for each month. A newer one takes the old one's place only between two rounds of downloads, so that nobody reads half of each.</summary>
public sealed class DailyChallengeCacheManager
{
    private const string DataKey = "DailyChallengeCacheManager.Data", Folder = "com.kivolane.dailychallenge";

    private readonly IDataProvider _dataProvider;

    public DailyChallengeCacheManager(IDataProvider dataProvider, DailyChallengeDataController dataController) : this(dataProvider) => MigrateTo270(dataController);

    private DailyChallengeCacheManager(IDataProvider dataProvider) => (_dataProvider, Data) = (dataProvider, Load(dataProvider));

    public CacheManagerData Data { get; }

    public static string SavePath => Path.Combine(ApplicationUtils.OpsResources, Folder);

    /// <summary>Throws for a name that leads out of the folder.</summary>
    public static string GetPath(string name) => new StoreFolder(SavePath).PathOf(name);

    private static Files Files => World.Current.Files;

    /// <summary>The month can be played.</summary>
    public bool IsPackExist(string monthKey) => IsPackContentExist(monthKey) && Files.Exists(GetPath(monthKey));

    public bool IsPackContentExist(string monthKey) => Data.DailyChallengeContents.ContainsKey(monthKey);

    /// <summary>What the service called the month's pack when it came; null when there is none.</summary>
    public string? GetVersion(string monthKey) => IsPackExist(monthKey) ? Data.DailyChallengeContents[monthKey].UpdatedAt : null;

    public bool SaveToCache(DailyChallengeContent content, byte[] data)
    {
        if (!TryWrite(content.Date, data)) return false;
        Data.DailyChallengeContents[content.Date] = content;
        SaveData();
        return true;
    }

    public bool AddToUpdate(byte[] data, DailyChallengeContent content)
    {
        var name = $"{content.Date}_{DailyChallengeUtils.ToDateTimeStringNormalized(content.UpdatedAt)}";
        if (!TryWrite(name, data)) return false;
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
            try
            {
                var path = GetPath(update.CurrentPackPath);
                if (Files.Exists(path))
                {
                    File.Move(path, GetPath(update.OriginalPackPath), overwrite: true);
                    Data.DailyChallengeContents[month] = new() { Date = month, DcPath = update.DcPath, UpdatedAt = update.UpdatedAt, AwardId = update.AwardId };
                }
                Data.PacksToUpdates.Remove(month);
            }
            catch (Exception problem)
            {
                DailyChallengeAnalytics.DailyChallengeError(ErrorCode.ApplyUpdates, problem.GetType().Name, ErrorType.os);
            }
        }
        SaveData();
    }

    /// <summary>Forgets the packs of all other months, together with their files.</summary>
    public void RemoveUnusedCache(params IReadOnlyCollection<string> usedPackages)
    {
        foreach (var month in Data.DailyChallengeContents.Keys.Except(usedPackages).ToArray())
        {
            Data.DailyChallengeContents.Remove(month);
            Delete(month);
        }
        foreach (var (month, update) in Data.PacksToUpdates.Where(pair => !usedPackages.Contains(pair.Value.OriginalPackPath)).ToArray())
        {
            Data.PacksToUpdates.Remove(month);
            Delete(update.CurrentPackPath);
        }
        SaveData();
    }

    /// <summary>Forgets all packs, before anybody uses them.</summary>
    public static void RemoveAllCache(IDataProvider dataProvider) => new DailyChallengeCacheManager(dataProvider).RemoveUnusedCache();

    public void SaveData() => _dataProvider.SetValue(DataKey, Data);

    private static bool TryWrite(string name, byte[] data)
    {
        try
        {
            Files.Write(GetPath(name), data);
            return true;
        }
        catch (Exception problem)
        {
            DailyChallengeAnalytics.DailyChallengeError(ErrorCode.WriteToFile, $"{name}::{problem.GetType().Name}", ErrorType.os);
            return false;
        }
    }

    private static void Delete(string name)
    {
        try { File.Delete(GetPath(name)); }
        catch (Exception problem)
        {
            DailyChallengeAnalytics.DailyChallengeError(ErrorCode.DeleteFile, $"{name}::{problem.GetType().Name}", ErrorType.os);
        }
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
