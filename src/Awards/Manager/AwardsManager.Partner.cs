namespace KivoChess.Awards;

/// <summary>Awards from elsewhere: another device's, or those that events of an older release kept for themselves.</summary>
public sealed partial class AwardsManager
{
    /// <summary>Everything that was won, for <see cref="SetSyncData"/> on another device; null if that cannot be written.</summary>
    public byte[]? GetSyncData()
    {
        try
        {
            return AwardsDataModelsSerializer.Serialize(new AwardsSyncData
            {
                ChallengeAwardsDict = Times(Data.ChallengeModels.Where(cup => cup.IsComplete)),
                EventAwardsDict = Times(Data.EventModels.Where(prize => prize.State == AwardState.Accepted)),
            });
        }
        catch (Exception problem) when (problem is InvalidDataException)
        {
            Analytics.SendGameHandledException(nameof(GetSyncData), GameHandledException.serialize_error);
            return null;
        }

        static Dictionary<uint, ulong> Times(IEnumerable<AbstractAwardModel> awards) =>
            awards.DistinctBy(award => award.AwardId).ToDictionary(award => award.AwardId, award => award.ReceivedTimestamp);
    }

    /// <summary>False when the bytes are no such data, or while the awards of this device are not up to date.</summary>
    public bool SetSyncData(byte[]? data)
    {
        if (!DataActualized || data is null or []) return false;
        if (!AwardsDataModelsSerializer.TryDeserialize(data, out AwardsSyncData? received))
        {
            Analytics.SendGameHandledException(nameof(SetSyncData), GameHandledException.parse_error);
            return false;
        }
        List<AbstractAwardModel> changed = [];
        foreach (var (id, time) in received.ChallengeAwardsDict)
        {
            ClaimAwardInternal(new(id, AwardType.Challenge, IsSyncRequired: true, time, IsWatched: true));
            if (Data.ChallengeModels.Find(cup => cup.AwardId == id) is not { } award || !SetChallengeAwardValuesInternal(award, 1, 1, time, isKnown: true)) continue;
            award.IsSyncRequired = true;
            changed.Add(award);
        }
        foreach (var (id, time) in received.EventAwardsDict)
            if (ClaimAwardInternal(new(id, AwardType.Event, IsSyncRequired: true, time, IsWatched: true)) is { } award) changed.Add(award);
        if (changed.Count == 0) return true;
        OnAwardsCountChanged();
        DataManager.Save();
        UserAwardsManager.OnUserClaimedAwards(changed, OnSuccessPostUserClaimedAwards);
        return true;
    }

    /// <param name="awards">By the names that they had; each with its date as the digits yyyyMMddHHmmss.</param>
    public void MigrateSyncEventAwardsData(IReadOnlyDictionary<string, long> awards) => MigrateSyncEventAwardsData(
        awards.Select(one => new AwardEvent { id = one.Key, award_type = AwardType.Event, state = AwardState.Accepted, received_timestamp = one.Value }));

    /// <summary>Puts them among the awards of the older release, whose numbers the service then says.</summary>
    public void MigrateSyncEventAwardsData(IEnumerable<AwardEvent> awards)
    {
        var known = DataManager.LegacyData.MedalsEvents;
        var count = known.Count;
        foreach (var award in awards)
        {
            if (string.IsNullOrEmpty(award.id) || known.Exists(other => other.id == award.id)) continue;
            (award.is_watched, award.is_migrated) = (true, false);
            known.Add(award);
        }
        if (known.Count == count) return;
        DataManager.LegacyData.IsMigratedTo200 = Data.IsDataMigratedToAwardsApi = false;
        DataManager.Save();
        DataManager.SaveLegacy();
        if (Migrator.MigrationCompleted) Migrator.ActualizeFor200();
        else Migrator.OnMigrationCompleted += Again;

        void Again(bool anyAwardMigrated)
        {
            Migrator.OnMigrationCompleted -= Again;
            Migrator.ActualizeFor200();
        }
    }
}
