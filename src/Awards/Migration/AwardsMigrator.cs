using System.Globalization;
using KivoChess.Core;
using KivoChess.Formats;

namespace KivoChess.Awards;

/// <summary>
/// Migrates the awards from older releases, which have names instead of ids. The service returns the id for each name.
/// The old data stays until then, and each start tries again.
/// </summary>
public sealed class AwardsMigrator(
    AwardsDataManager dataManager,
    AwardsBackendController awardsBackendController,
    AwardsManager manager
)
{
    private const string ExceptionSource = "Awards.MigrateTo200";

    /// <summary>Whether the migration is done, or cannot continue in this run.</summary>
    public bool MigrationCompleted { get; private set; }

    /// <summary>Raised after the service has responded. True if awards were imported.</summary>
    public event Action<bool>? OnMigrationCompleted;

    private AwardsDataModel Data => dataManager.Data;

    /// <summary>
    /// Returns the version of the saved data. An invalid one counts as the oldest, so that the data is migrated again.
    /// </summary>
    public Version GetDataVersion() => Version.TryParse(Data.VersionStr, out var version) ? version : new(0, 0);

    /// <summary>Migrates the data to version 1.6.0. Returns whether it has changed and has to be saved.</summary>
    public bool ActualizeFor160(AwardsManagerSettings settings)
    {
        var changed = false;
        if (GetDataVersion() < Constants.Version160)
        {
            MigrateChallengesTo_1_6_0();
            Data.VersionStr = Constants.Version160.ToString();
            changed = true;
        }
        if (Data.Options == ActiveOptions.None && settings.Options != ActiveOptions.None)
        {
            Data.Options = settings.Options;
            changed = true;
        }
        return changed;
    }

    public void MigrateChallengesTo_1_6_0()
    {
        foreach (var cup in dataManager.LegacyData.MedalsChallenges)
            cup.id = GetChallengeId(cup.Month, cup.Year);
    }

    /// <summary>Returns a name such as "0323" for March 2023.</summary>
    public static string GetChallengeId(int month, int year) =>
        string.Format(CultureInfo.InvariantCulture, "{0:00}{1:00}", month, year % 100);

    public void ActualizeFor200()
    {
        var isNew = GetDataVersion() >= Constants.Version200;
        if (isNew && Data.IsDataMigratedToAwardsApi)
        {
            MigrationCompleted = true;
            return;
        }
        var awards = GetLegacyAwardsIdsAsList();
        if (awards.Count == 0)
        {
            SetCurrentVersion();
            Data.IsDataMigratedToAwardsApi = true;
            if (dataManager.Save())
                dataManager.SaveLegacy();
            MigrationCompleted = true;
            return;
        }
        awardsBackendController.Migrate(
            [.. awards.Keys],
            response => ApplyAwardIds(awards, response),
            () => MigrationCompleted = isNew
        );
    }

    /// <summary>Returns the won awards without an id, by name. Of two with the same name, the first counts.</summary>
    public OrderedDictionary<string, Award> GetLegacyAwardsIdsAsList()
    {
        var legacy = dataManager.LegacyData;
        var awards = new OrderedDictionary<string, Award>();
        foreach (var award in legacy.MedalsChallenges.Concat<Award>(legacy.MedalsEvents))
            if (award is { id: { Length: > 0 } id, award_id: 0, state: AwardState.Accepted })
                awards.TryAdd(id, award);
        return awards;
    }

    /// <summary>Updates a month's progress in the old data. Returns whether the caller has to save it.</summary>
    public bool ChallengeAwardProgressChangedForCustomChallengeAwards(int year, int month, int progress)
    {
        var cups = dataManager.LegacyData.MedalsChallenges;
        var days = DateTime.DaysInMonth(year, month);
        progress = Math.Min(progress, days);
        if (cups.Find(one => one.Year == year && one.Month == month) is not { } cup)
            cups.Add(
                cup = new()
                {
                    id = GetChallengeId(month, year),
                    Year = year,
                    Month = month,
                    award_type = AwardType.Challenge,
                    RequiredValue = days,
                }
            );
        else if (cup.CurrentValue == progress)
            return false;

        cup.CurrentValue = progress;
        if (progress == cup.RequiredValue)
        {
            cup.state = AwardState.Accepted;
            cup.received_timestamp = ETime.Now.ToSecondsPrecision();
        }
        else
        {
            cup.state = AwardState.Locked;
            cup.is_watched = false;
        }
        manager.CheckUnwatched(disableNotify: false);
        return true;
    }

    private void ApplyAwardIds(OrderedDictionary<string, Award> awards, AwardsMigrationResponseAwardModel[] response)
    {
        if (response.Length != awards.Count)
            ReportProblem(
                response.Length == 0 ? "no_awards"
                : response.Length < awards.Count ? "missing_awards"
                : "excess_awards"
            );
        var found = false;
        foreach (var numbered in response)
        {
            if (awards.TryGetValue(numbered.LegacyAwardId, out var award))
            {
                award.award_id = numbered.AwardId;
                found = true;
            }
            else
                ReportProblem("unknown_award", numbered.LegacyAwardId);
        }
        var taken = found && dataManager.MigrateAwardsToNewModelsFor200();
        if (taken)
            SetCurrentVersion();
        if (found && dataManager.Save())
            dataManager.SaveLegacy(); // saved last, because it marks awards as imported
        MigrationCompleted = true;
        OnMigrationCompleted?.Invoke(taken);
    }

    private void SetCurrentVersion() => dataManager.LegacyData.VersionStr = Data.VersionStr = Constants.VersionStr;

    private static void ReportProblem(string message, string? about = null) =>
        Analytics.SendGameHandledException(ExceptionSource, GameHandledException.invalid_value, about, message);
}
