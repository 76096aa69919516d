using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Formats;
using KivoChess.Native;

namespace KivoChess.Awards;

/// <summary>Once a run, the device and the service tell each other what the other one lacks.</summary>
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
        // The service first hears of what an older release had won, so that it does not answer without it.
        UserAwardsManager.OnUserClaimedAwards(Data.Awards, accepted =>
        {
            OnSuccessPostUserClaimedAwards(accepted);
            StartSync();
        });
    }

    private void StartSync() => RoutineManager.Instance?.StartCor(Sync());

    /// <summary>The user gets an id some time after the first start.</summary>
    private IEnumerator<Wait> Sync()
    {
        while (string.IsNullOrEmpty(_appController.Euid)) yield return Wait.RealSeconds(SecondsBetweenChecks);
        AwardsBackend.GetUserAwards(OnUserAwardsReceived, _ => { }, PostUnconfirmedAwards);
    }

    /// <summary>What the service knows is no news, and keeps the time that it had there.</summary>
    private void OnUserAwardsReceived(UserAwardsResponseAwardModel[] remoteAwards)
    {
        var changed = false;
        foreach (var remote in remoteAwards)
        {
            var kind = GetAwardType(remote.Type);
            changed |= ClaimAwardInternal(new(remote.Id, kind, IsSyncRequired: false, remote.ObtainedAt, IsWatched: true)) is not null;
            if (kind == AwardType.Challenge && Data.ChallengeModels.Find(cup => cup.AwardId == remote.Id) is { } award)
                changed |= SetChallengeAwardValuesInternal(award, 1, 1, remote.ObtainedAt, isKnown: true);
        }
        if (changed)
        {
            OnAwardsCountChanged();
            DataManager.Save();
        }
        // It answers with all that it knows. What it has forgotten is told once more.
        HashSet<uint> known = [.. remoteAwards.Select(remote => remote.Id)];
        foreach (var award in Data.Awards)
            if (award.State == AwardState.Accepted && !known.Contains(award.AwardId)) award.IsSyncRequired = true;
        PostUnconfirmedAwards();
    }

    private void PostUnconfirmedAwards() => UserAwardsManager.OnUserClaimedAwards(Data.Awards, OnSuccessPostUserClaimedAwards);

    private void OnSuccessPostUserClaimedAwards(UserClaimedAwardModel[] accepted)
    {
        HashSet<uint> ids = [.. accepted.Select(award => award.Id)];
        AbstractAwardModel[] confirmed = [.. Data.Awards.Where(award => award.IsSyncRequired && ids.Contains(award.AwardId))];
        foreach (var award in confirmed) award.IsSyncRequired = false;
        if (confirmed.Length > 0) DataManager.Save();
    }
}
