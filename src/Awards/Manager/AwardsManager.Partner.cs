namespace KivoChess.Awards;

/// <summary>This part imports awards from another device, or from events of an older release.</summary>
public sealed partial class AwardsManager
{
    /// <summary>
    /// Returns all won awards for <see cref="SetSyncData"/> on another device, or null if they cannot be written.
    /// </summary>
    public byte[]? GetSyncData()
    {
        try
        {
            return AwardsDataModelsSerializer.Serialize(
                new AwardsSyncData
                {
                    ChallengeAwardsDict = Times(Data.ChallengeModels.Where(cup => cup.IsComplete)),
                    EventAwardsDict = Times(Data.EventModels.Where(prize => prize.State == AwardState.Accepted)),
                }
            );
        }
        catch (Exception problem) when (problem is InvalidDataException)
        {
            Analytics.SendGameHandledException(nameof(GetSyncData), GameHandledException.serialize_error);
            return null;
        }

        static Dictionary<uint, ulong> Times(IEnumerable<AbstractAwardModel> awards) =>
            awards
                .DistinctBy(award => award.AwardId)
                .ToDictionary(award => award.AwardId, award => award.ReceivedTimestamp);
    }

    /// <summary>
    /// Imports awards from another device. Returns false if the data is invalid, or if this device's own awards are not
    /// migrated yet.
    /// </summary>
    public bool SetSyncData(byte[]? data)
    {
        if (!DataActualized || data is null or [])
            return false;
        if (!AwardsDataModelsSerializer.TryDeserialize(data, out AwardsSyncData? received))
        {
            Analytics.SendGameHandledException(nameof(SetSyncData), GameHandledException.parse_error);
            return false;
        }
        List<AbstractAwardModel> changed = [];
        foreach (var (id, time) in received.ChallengeAwardsDict)
        {
            ClaimAwardInternal(new(id, AwardType.Challenge, IsSyncRequired: true, time, IsWatched: true));
            if (
                Data.ChallengeModels.Find(cup => cup.AwardId == id) is not { } award
                || !SetChallengeAwardValuesInternal(award, 1, 1, time, isKnown: true)
            )
                continue;
            award.IsSyncRequired = true;
            changed.Add(award);
        }
        foreach (var (id, time) in received.EventAwardsDict)
            if (ClaimAwardInternal(new(id, AwardType.Event, IsSyncRequired: true, time, IsWatched: true)) is { } award)
                changed.Add(award);
        if (changed.Count == 0)
            return true;
        OnAwardsCountChanged();
        DataManager.Save();
        UserAwardsManager.OnUserClaimedAwards(changed, OnSuccessPostUserClaimedAwards);
        return true;
    }

    /// <param name="awards">
    /// Names of the awards in an older release, with the dates when they were won. Dates have the digits
    /// yyyyMMddHHmmss.
    /// </param>
    public void MigrateSyncEventAwardsData(IReadOnlyDictionary<string, long> awards) =>
        MigrateSyncEventAwardsData(
            awards.Select(one => new AwardEvent
            {
                id = one.Key,
                award_type = AwardType.Event,
                state = AwardState.Accepted,
                received_timestamp = one.Value,
            })
        );

    /// <summary>Adds awards that have names from an older release, and requests their ids from the service.</summary>
    public void MigrateSyncEventAwardsData(IEnumerable<AwardEvent> awards)
    {
        var known = DataManager.LegacyData.MedalsEvents;
        var count = known.Count;
        foreach (var award in awards)
        {
            if (string.IsNullOrEmpty(award.id) || known.Exists(other => other.id == award.id))
                continue;
            award.is_watched = true;
            award.is_migrated = false;
            known.Add(award);
        }
        if (known.Count == count)
            return;
        DataManager.LegacyData.IsMigratedTo200 = Data.IsDataMigratedToAwardsApi = false;
        DataManager.Save();
        DataManager.SaveLegacy();
        if (Migrator.MigrationCompleted)
            Migrator.ActualizeFor200();
        else
            Migrator.OnMigrationCompleted += Again;

        void Again(bool anyAwardMigrated)
        {
            Migrator.OnMigrationCompleted -= Again;
            Migrator.ActualizeFor200();
        }
    }
}
