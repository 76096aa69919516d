using KivoChess.Formats;

namespace KivoChess.LiveOps;

/// <param name="Priority">Of two notifications for the same time, only the one with the higher priority stays.</param>
public sealed record NotificationData(uint Id, string Title, string Text, DateTime TimeToShow, int Priority);

/// <summary>
/// Creates the reminders for the current event. They have to be created again whenever the event changes.
/// </summary>
public sealed class LiveOpsSubControllerNotifier(LiveOpsController controller)
{
    private static readonly TimeSpan _timeOfDay = new(18, 58, 0);

    /// <summary>Returns the reminders, or null if there is no current event or its texts are not loaded.</summary>
    public List<NotificationData>? GetNotifications()
    {
        if (
            controller
            is not {
                IsEnabled: true,
                CurrentEvent: { IsEventInitialized: true, PackagesValidation.IsPackageValidLocalization: true } current
            }
        )
            return null;
        var (now, start, finish) = (LiveOpsTimeManager.Now, current.StartDate, current.FinishDate);
        var days = current.Config.Duration / 86_400;
        var isStarted = current.State == LiveOpsEventState.Started;
        var hasStages = isStarted && !current.IsUniversal;

        List<(NotificationData Data, bool IsKept)> plan = [];
        Add(
            true,
            0,
            LiveOpsLKeys.liveops_notiffication_start_title,
            LiveOpsLKeys.liveops_notiffication_start_body,
            5,
            current.State == LiveOpsEventState.Idle || !current.IsCustomValue(LiveOpsEventProgress.GeScreen)
        );
        Add(
            isStarted,
            days - 1,
            LiveOpsLKeys.liveops_notiffication_1dayleft_title,
            LiveOpsLKeys.liveops_notiffication_1dayleft_body,
            4,
            current.IsCustomValue(LiveOpsEventProgress.HasDoneLevels)
        );
        Add(
            hasStages,
            1,
            LiveOpsLKeys.liveops_notiffication_day_2_title,
            LiveOpsLKeys.liveops_notiffication_day_2_body,
            3
        );
        Add(
            hasStages,
            days - 3,
            LiveOpsLKeys.liveops_notiffication_3daysleft_title,
            LiveOpsLKeys.liveops_notiffication_3daysleft_body,
            2
        );
        Add(
            hasStages,
            days - 5,
            LiveOpsLKeys.liveops_notiffication_5daysleft_title,
            LiveOpsLKeys.liveops_notiffication_5daysleft_body,
            1
        );
        return [.. plan.Where(entry => entry.IsKept).Select(entry => entry.Data)];

        // Of several reminders for the same day, only the most important one stays. If <c>isKept</c> is false for that
        // one, there is no reminder on this day.
        void Add(bool applies, int day, LiveOpsLKeys title, LiveOpsLKeys text, int priority, bool isKept = true)
        {
            var time = start.Date.AddDays(day) + _timeOfDay;
            if (!applies || time < now || time > finish)
                return;
            var data = new NotificationData(
                HashValue.Hash($"{title}"),
                LiveOpsLocalization.GetTranslation(title),
                LiveOpsLocalization.GetTranslation(text),
                time,
                priority
            );
            var same = plan.FindIndex(entry => entry.Data.TimeToShow == time);
            if (same < 0)
                plan.Add((data, isKept));
            else if (plan[same].Data.Priority < priority)
                plan[same] = (data, isKept);
        }
    }
}
