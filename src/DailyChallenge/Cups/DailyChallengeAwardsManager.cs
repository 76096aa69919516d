/*
 * Turns the state of the months into claims and progress values for the awards, using the cup that
 * the content names for each month. After a migration or a content update it reports all suitable
 * months together; after a change that leaves a day finished, only that day's month.
 */
using KivoChess.Awards;

namespace KivoChess.DailyChallenge;

/// <summary>Reports the player's progress towards the monthly cups to the awards.</summary>
public sealed class DailyChallengeAwardsManager(
    AwardsManager awards,
    DailyChallengeDataController dataController,
    DailyChallengeResourceManager resourceManager
)
{
    /// <summary>
    /// Call this once: a second call would add the handlers again and repeat each report. It
    /// reports nothing itself until an event arrives.
    /// </summary>
    public void Initialize()
    {
        dataController.MigrationCompleted += SynchroniseAll;
        resourceManager.OnContentUpdated += SynchroniseAll;
        dataController.ProgressChanged += change =>
        {
            if (Constants.IsDone(change.Month[change.Date.Day]))
                Synchronise(change.Month);
        };
    }

    /// <summary>Reports all months that have a cup and are not in the future.</summary>
    private void SynchroniseAll()
    {
        // Content whose date cannot be read, or whose month has no stored data, is left out.
        var today = DailyChallengeTimeManager.Today;
        (DailyChallengeMonthData Month, uint Cup)[] months =
        [
            .. from content in resourceManager.Data.Content
            where
                content.AwardId != 0
                && DailyChallengeUtils.FromDateStringBackend(content.Date, out var date)
                && date <= today
            let month = dataController.Data.Months?.GetValueOrDefault(content.Date)
            where month is not null && dataController.BelongsToCalendar(month)
            select (month, content.AwardId),
        ];
        awards.ClaimAwards(months.Select(one => CreateClaim(one.Month, one.Cup)), saveAwardsData: true);
        awards.SetChallengeAwardsValues(months.Select(one => CreateValue(one.Month, one.Cup)));
    }

    private void Synchronise(DailyChallengeMonthData month)
    {
        // Without content or a cup for this month, there is nothing to report.
        if (resourceManager.GetContentByDate(month.Key) is not { AwardId: > 0 and var cup })
            return;
        awards.ClaimAward(CreateClaim(month, cup));
        awards.SetChallengeAwardValues(CreateValue(month, cup));
    }

    /// <summary>
    /// Unfinished months get a model too, with false as its last value.
    /// </summary>
    private static ClaimAwardModel CreateClaim(DailyChallengeMonthData month, uint cup) =>
        new(cup, AwardType.Challenge, month.IsCompletedMonth);

    /// <summary>
    /// A completed month counts in full, whatever its number of finished days: 31 of 31, but 12 of
    /// 31 while it is unfinished.
    /// </summary>
    private static ChallengeAwardValueModel CreateValue(DailyChallengeMonthData month, uint cup) =>
        new(cup, month.IsCompletedMonth ? month.Count : month.CompletedDays, month.Count);
}
