using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>
/// Saves the player's awards and the catalogue as files. The settings contain the version of each file for the next
/// request. It is deleted together with the file, so that lost data is requested again.
/// </summary>
public sealed class AwardsDataManager(IDataProvider dataProvider)
{
    private AwardsManagerData? _legacyData;

    /// <summary>The player's data. It has to be saved after each change.</summary>
    public AwardsDataModel Data { get; set; } = new();

    /// <summary>Data from an older release, which is empty for most players.</summary>
    public AwardsManagerData LegacyData =>
        _legacyData ??= dataProvider.GetValue(Constants.DataKey, new AwardsManagerData()) ?? new();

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

    /// <summary>Returns the saved data of the player, or null if there is no file or it cannot be read.</summary>
    public AwardsDataModel? GetModuleSaveFile()
    {
        var saved = Read<AwardsDataModel>(Constants.ModuleSaveFileName, AwardsDataModelsSerializer.TryDeserialize);
        if (saved is null || RemoveNullAwards(saved))
            DeleteUserAwardsTimestamp();
        return saved;
    }

    /// <summary>Saves the player's data. Returns false if the file could not be written.</summary>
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
            World.Current.Log.Warn($"The awards cannot be saved in {Constants.ModuleSaveFileName}: {problem.Message}");
            Analytics.SendGameHandledException(Constants.ModuleSaveFileName, GameHandledException.serialize_error);
            return false;
        }
    }

    public AwardsCatalogResponseModel? GetSavedCatalogFile()
    {
        var saved = Read<AwardsCatalogResponseModel>(
            Constants.SavedCatalogFileName,
            AwardsSystemSerializer.TryDeserialize
        );
        if (saved is null)
            dataProvider.Delete<string>(Constants.SavedCatalogEtagKey);
        return saved;
    }

    /// <summary>Saves the catalogue together with its etag, or without one if that is empty.</summary>
    public void SetSavedCatalogFile(byte[] bytes, string etag)
    {
        if (bytes.Length == 0)
            return;
        Write(Constants.SavedCatalogFileName, bytes);
        if (etag.Length > 0)
            dataProvider.SetValue(Constants.SavedCatalogEtagKey, etag);
        else
            dataProvider.Delete<string>(Constants.SavedCatalogEtagKey);
    }

    public string GetSavedCatalogEtag() => dataProvider.GetValue(Constants.SavedCatalogEtagKey, "") ?? "";

    /// <summary>Returns when the service last sent the player's awards, by its own clock, or 0 for never.</summary>
    public long GetUserAwardsRequestTimestamp() => dataProvider.GetValue(Constants.SavedUserAwardsTimestampKey, 0L);

    public void SetUserAwardsRequestTimestamp(long value) =>
        dataProvider.SetValue(Constants.SavedUserAwardsTimestampKey, value);

    public void SaveLegacy()
    {
        if (_legacyData is not null)
            dataProvider.SetValue(Constants.DataKey, _legacyData);
    }

    /// <summary>
    /// Returns the awards by id, without id 0. If a cup and a prize have the same id, the prize is returned.
    /// </summary>
    public Dictionary<uint, AbstractAwardModel> GetLocalAwardsAsDictionary()
    {
        var awards = new Dictionary<uint, AbstractAwardModel>();
        foreach (var award in Data.Awards)
            if (award.AwardId != 0)
                awards[award.AwardId] = award;
        return awards;
    }

    /// <summary>
    /// Imports the awards of the older release for which the service has returned an id. Returns false if there are
    /// none.
    /// </summary>
    public bool MigrateAwardsToNewModelsFor200()
    {
        var taken = false;
        foreach (var old in LegacyData.MedalsChallenges)
        {
            var cup = new AwardChallengeModel
            {
                RequiredValue = old.RequiredValue,
                CurrentValue = old.CurrentValue,
                IsSyncRequired = old.RequiredValue > 0 && old.RequiredValue == old.CurrentValue,
            };
            taken |= ImportAward(old, cup, Data.ChallengeModels);
        }
        foreach (var old in LegacyData.MedalsEvents)
            taken |= ImportAward(old, new AwardEventModel { IsSyncRequired = true }, Data.EventModels);
        return taken;
    }

    /// <summary>Deletes all data, as if the game was started for the first time.</summary>
    public void Clear()
    {
        Data = new()
        {
            VersionStr = Constants.VersionStr,
            Options = Data.Options,
            IsDataMigratedFromLegacy = true,
            IsDataMigratedToAwardsApi = true,
        };
        dataProvider.Delete<AwardsManagerData>(Constants.DataKey);
        _legacyData = new() { IsMigratedTo200 = true };
        DeleteUserAwardsTimestamp();
        dataProvider.Delete<string>(Constants.SavedCatalogEtagKey);
        Files.DeleteSoon(GetPath(Constants.ModuleSaveFileName));
        Files.DeleteSoon(GetPath(Constants.SavedCatalogFileName));
    }

    /// <summary>
    /// Removes awards that could not be read from a damaged file. Those that the service knows will be requested again.
    /// </summary>
    private static bool RemoveNullAwards(AwardsDataModel data) =>
        data.ChallengeModels.RemoveAll(static award => award is null)
            + data.EventModels.RemoveAll(static award => award is null)
        > 0;

    private void ImportLegacyData()
    {
        if (LegacyData.IsMigratedTo200)
            return;
        Data = new()
        {
            VersionStr = LegacyData.VersionStr,
            Options = LegacyData.Options,
            TotalUnwatched = LegacyData.TotalUnwatched,
            IsChallengesMigrated = LegacyData.IsChallengesMigrated,
            IsEventsMigrated = LegacyData.IsEventsMigrated,
            IsDataMigratedFromLegacy = true,
        };
        LegacyData.IsMigratedTo200 = true;
    }

    /// <summary>
    /// Imports an award. A won cup replaces the unfinished cup of the same month, which the daily challenge may have
    /// reported before the service responded.
    /// </summary>
    private static bool ImportAward<T>(Award old, T award, List<T> awards)
        where T : AbstractAwardModel
    {
        if (
            old.award_id == 0
            || old.is_migrated
            || awards.Exists(known => known.AwardId == old.award_id && known.State >= old.state)
        )
            return false;
        awards.RemoveAll(known => known.AwardId == old.award_id);
        award.AwardId = old.award_id;
        award.Type = old.award_type;
        award.State = old.state;
        award.IsWatched = old.is_watched;
        award.ReceivedTimestamp = DateTimeExt.FromSecondsPrecision(old.received_timestamp, ETime.Now).ToUnixTime();
        awards.Add(award);
        return old.is_migrated = true;
    }

    private void DeleteUserAwardsTimestamp() => dataProvider.Delete<long>(Constants.SavedUserAwardsTimestampKey);

    private delegate bool Reader<T>(byte[] bytes, out T? item);

    private static T? Read<T>(string name, Reader<T> read)
        where T : class
    {
        var path = GetPath(name);
        try
        {
            if (Files.Read(path) is not { } bytes)
                return null;
            if (bytes.Length > 0 && read(bytes, out var item))
                return item;
            Analytics.SendGameHandledException(
                name,
                bytes.Length == 0 ? GameHandledException.read_exception : GameHandledException.parse_error
            );
            if (Files.SetAside(path, "it holds no awards"))
                return Read(name, read);
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Analytics.SendGameHandledException(name, GameHandledException.read_exception);
            if (Files.SetAside(path, problem.Message))
                return Read(name, read);
        }
        return null;
    }

    private static void Write(string name, byte[] bytes)
    {
        var world = World.Current;
        world.Files.WriteSoon(GetPath(name), bytes, onFailed: () => world.Post(() =>
            {
                if (ApplicationUtils.CreateDirectory(CachePath, out _))
                    Analytics.SendGameHandledException(name, GameHandledException.write_exception);
                else
                    Analytics.SendGameHandledException(
                        Constants.PackageId,
                        GameHandledException.write_exception,
                        message: "Can't create module directory"
                    );
            }));
    }
}
