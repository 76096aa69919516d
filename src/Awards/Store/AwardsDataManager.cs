using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>
/// What the device keeps of the awards: the player's record and the catalogue as files, and two marks among the settings that tell the
/// services what is here already. A mark is written with its file and never outlives it, so whatever is lost is fetched again.
/// </summary>
public sealed class AwardsDataManager(IDataProvider dataProvider)
{
    private AwardsManagerData? _legacyData;

    /// <summary>The player's record. Changed in place, then saved.</summary>
    public AwardsDataModel Data { get; set; } = new();

    /// <summary>The record of an older release; empty for most players.</summary>
    public AwardsManagerData LegacyData => _legacyData ??= dataProvider.GetValue(Constants.DataKey, new AwardsManagerData()) ?? new();

    public static string CachePath => Path.Combine(ApplicationUtils.OpsResources, Constants.PackageId);
    public static string GetPath(string key) => Path.Combine(CachePath, key);

    private static Files Files => World.Current.Files;

    public void Initialize()
    {
        if (GetModuleSaveFile() is { } saved)
        {
            Data = saved;
            return;
        }
        Data = new();
        ImportLegacyData();
        Save();
    }

    /// <summary>Null if there is none, or none that can be read.</summary>
    public AwardsDataModel? GetModuleSaveFile()
    {
        var saved = Read<AwardsDataModel>(Constants.ModuleSaveFileName, AwardsDataModelsSerializer.TryDeserialize);
        if (saved is null || RemoveNullAwards(saved)) DeleteUserAwardsTimestamp();
        return saved;
    }

    /// <summary>False when there is nothing that could be stored.</summary>
    public bool Save() => SetModuleSaveFile(Data);

    public bool SetModuleSaveFile(AwardsDataModel model)
    {
        try
        {
            Write(Constants.ModuleSaveFileName, AwardsDataModelsSerializer.Serialize(model));
            return true;
        }
        catch (Exception problem)
        {
            World.Current.Log.Warn($"{Constants.ModuleSaveFileName}: {problem.Message}");
            Analytics.SendGameHandledException(Constants.ModuleSaveFileName, GameHandledException.serialize_error);
            return false;
        }
    }

    public AwardsCatalogResponseModel? GetSavedCatalogFile()
    {
        var saved = Read<AwardsCatalogResponseModel>(Constants.SavedCatalogFileName, AwardsSystemSerializer.TryDeserialize);
        if (saved is null) dataProvider.Delete<string>(Constants.SavedCatalogEtagKey);
        return saved;
    }

    /// <summary>The etag belongs to the bytes: it is kept, or forgotten, with them.</summary>
    public void SetSavedCatalogFile(byte[] bytes, string etag)
    {
        if (bytes.Length == 0) return;
        Write(Constants.SavedCatalogFileName, bytes);
        if (etag.Length > 0) dataProvider.SetValue(Constants.SavedCatalogEtagKey, etag);
        else dataProvider.Delete<string>(Constants.SavedCatalogEtagKey);
    }

    public string GetSavedCatalogEtag() => dataProvider.GetValue(Constants.SavedCatalogEtagKey, "") ?? "";

    /// <summary>When the service last told the player's awards, by its own count; 0 for never.</summary>
    public long GetUserAwardsRequestTimestamp() => dataProvider.GetValue(Constants.SavedUserAwardsTimestampKey, 0L);
    public void SetUserAwardsRequestTimestamp(long value) => dataProvider.SetValue(Constants.SavedUserAwardsTimestampKey, value);

    public void SaveLegacy()
    {
        if (_legacyData is not null) dataProvider.SetValue(Constants.DataKey, _legacyData);
    }

    /// <summary>Id 0 is no award; where a cup and a prize share an id, the prize is found.</summary>
    public Dictionary<uint, AbstractAwardModel> GetLocalAwardsAsDictionary()
    {
        var awards = new Dictionary<uint, AbstractAwardModel>();
        foreach (var award in Data.Awards)
            if (award.AwardId != 0) awards[award.AwardId] = award;
        return awards;
    }

    /// <summary>Takes over the older release's awards for which the service has named a number. False if there is none left.</summary>
    public bool MigrateAwardsToNewModelsFor200()
    {
        var taken = false;
        foreach (var old in LegacyData.MedalsChallenges)
        {
            var cup = new AwardChallengeModel
            {
                RequiredValue = old.RequiredValue, CurrentValue = old.CurrentValue, IsSyncRequired = old.RequiredValue > 0 && old.RequiredValue == old.CurrentValue,
            };
            taken |= ImportAward(old, cup, Data.ChallengeModels);
        }
        foreach (var old in LegacyData.MedalsEvents) taken |= ImportAward(old, new AwardEventModel { IsSyncRequired = true }, Data.EventModels);
        return taken;
    }

    /// <summary>Begins anew, as after a first start.</summary>
    public void Clear()
    {
        Data = new() { VersionStr = Constants.VersionStr, Options = Data.Options, IsDataMigratedFromLegacy = true, IsDataMigratedToAwardsApi = true };
        dataProvider.Delete<AwardsManagerData>(Constants.DataKey);
        _legacyData = new() { IsMigratedTo200 = true };
        DeleteUserAwardsTimestamp();
        dataProvider.Delete<string>(Constants.SavedCatalogEtagKey);
        Files.DeleteSoon(GetPath(Constants.ModuleSaveFileName));
        Files.DeleteSoon(GetPath(Constants.SavedCatalogFileName));
    }

    /// <summary>A damaged file can still be read, but awards in it may be missing. Those that the service knows are told again.</summary>
    private static bool RemoveNullAwards(AwardsDataModel data) =>
        data.ChallengeModels.RemoveAll(static award => award is null) + data.EventModels.RemoveAll(static award => award is null) > 0;

    private void ImportLegacyData()
    {
        if (LegacyData.IsMigratedTo200) return;
        Data = new()
        {
            VersionStr = LegacyData.VersionStr, Options = LegacyData.Options, TotalUnwatched = LegacyData.TotalUnwatched,
            IsChallengesMigrated = LegacyData.IsChallengesMigrated, IsEventsMigrated = LegacyData.IsEventsMigrated, IsDataMigratedFromLegacy = true,
        };
        LegacyData.IsMigratedTo200 = true;
    }

    /// <summary>A cup that was won takes the place of its month in progress: the daily challenge may have told of that before the service has answered.</summary>
    private static bool ImportAward<T>(Award old, T award, List<T> awards) where T : AbstractAwardModel
    {
        if (old.award_id == 0 || old.is_migrated || awards.Exists(known => known.AwardId == old.award_id && known.State >= old.state)) return false;
        awards.RemoveAll(known => known.AwardId == old.award_id);
        (award.AwardId, award.Type, award.State, award.IsWatched) = (old.award_id, old.award_type, old.state, old.is_watched);
        award.ReceivedTimestamp = DateTimeExt.FromSecondsPrecision(old.received_timestamp, ETime.Now).ToUnixTime();
        awards.Add(award);
        return old.is_migrated = true;
    }

    private void DeleteUserAwardsTimestamp() => dataProvider.Delete<long>(Constants.SavedUserAwardsTimestampKey);

    private delegate bool Reader<T>(byte[] bytes, out T? item);

    private static T? Read<T>(string name, Reader<T> read) where T : class
    {
        var path = GetPath(name);
        try
        {
            if (Files.Read(path) is not { } bytes) return null;
            if (bytes.Length > 0 && read(bytes, out var item)) return item;
            Analytics.SendGameHandledException(name, bytes.Length == 0 ? GameHandledException.read_exception : GameHandledException.parse_error);
            if (Files.SetAside(path, "it holds no awards")) return Read(name, read);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Analytics.SendGameHandledException(name, GameHandledException.read_exception);
            if (Files.SetAside(path, problem.Message)) return Read(name, read);
        }
        return null;
    }

    private static void Write(string name, byte[] bytes)
    {
        var world = World.Current;
        world.Files.WriteSoon(GetPath(name), bytes, refused: () => world.Post(() =>
        {
            if (ApplicationUtils.CreateDirectory(CachePath, out _)) Analytics.SendGameHandledException(name, GameHandledException.write_exception);
            else Analytics.SendGameHandledException(Constants.PackageId, GameHandledException.write_exception, message: "Can't create module directory");
        }));
    }
}
