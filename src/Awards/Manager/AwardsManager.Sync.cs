using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Native;

namespace KivoChess.Awards;

/// <summary>This part synchronizes the awards of device and service, once in each run.</summary>
public sealed partial class AwardsManager
{
    private const double SecondsBetweenChecks = 1;

    private IKivoAppController _appController = null!;

    private void HandleMigrationCompleted(bool anyAwardMigrated) => DataActualizedConfirmed(anyAwardMigrated);

    private void DataActualizedConfirmed(bool anyAwardMigrated)
    {
        Migrator.OnMigrationCompleted -= HandleMigrationCompleted;
        DataActualized = true;
        Notify(OnDataActualized);
        OnAwardsCountChanged();
        if (!anyAwardMigrated)
        {
            StartSync();
            return;
        }
        // Awards from an older release are reported first, so that the response of the service includes them.
        UserAwardsManager.OnUserClaimedAwards(Data.Awards, accepted =>
        {
            OnSuccessPostUserClaimedAwards(accepted);
            StartSync();
        });
    }

    private void StartSync() => RoutineManager.Instance?.StartCor(Sync());

    /// <summary>Waits for the player's id, which is created some time after the first start.</summary>
    private IEnumerator<Wait> Sync()
    {
        while (string.IsNullOrEmpty(_appController.Euid))
            yield return Wait.RealSeconds(SecondsBetweenChecks);
        AwardsBackend.GetUserAwards(OnUserAwardsReceived, _ => { }, PostUnconfirmedAwards);
    }

    /// <summary>
    /// Adds the awards that the service has sent. They count as seen, and keep the date when they were won.
    /// </summary>
    private void OnUserAwardsReceived(UserAwardsResponseAwardModel[] remoteAwards)
    {
        var changed = false;
        foreach (var remote in remoteAwards)
        {
            var kind = GetAwardType(remote.Type);
            changed |=
                ClaimAwardInternal(new(remote.Id, kind, IsSyncRequired: false, remote.ObtainedAt, IsWatched: true))
                    is not null;
            if (kind == AwardType.Challenge && Data.ChallengeModels.Find(cup => cup.AwardId == remote.Id) is { } award)
                changed |= SetChallengeAwardValuesInternal(award, 1, 1, remote.ObtainedAt, isKnown: true);
        }
        if (changed)
        {
            OnAwardsCountChanged();
            DataManager.Save();
        }
        // Awards that the service does not know are reported again.
        HashSet<uint> known = [.. remoteAwards.Select(remote => remote.Id)];
        foreach (var award in Data.Awards)
            if (award.State == AwardState.Accepted && !known.Contains(award.AwardId))
                award.IsSyncRequired = true;
        PostUnconfirmedAwards();
    }

    private void PostUnconfirmedAwards() =>
        UserAwardsManager.OnUserClaimedAwards(Data.Awards, OnSuccessPostUserClaimedAwards);

    private void OnSuccessPostUserClaimedAwards(UserClaimedAwardModel[] accepted)
    {
        HashSet<uint> ids = [.. accepted.Select(award => award.Id)];
        AbstractAwardModel[] confirmed =
        [
            .. Data.Awards.Where(award => award.IsSyncRequired && ids.Contains(award.AwardId)),
        ];
        foreach (var award in confirmed)
            award.IsSyncRequired = false;
        if (confirmed.Length > 0)
            DataManager.Save();
    }
}
