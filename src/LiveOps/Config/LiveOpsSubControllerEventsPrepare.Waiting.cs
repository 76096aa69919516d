/*
 * Builds the text that TryToSelectEvent logs when it finds no event to start, with one sentence
 * for each selectable event.
 */
using System.Globalization;

namespace KivoChess.LiveOps;

/// <summary>This part explains in the log why there is no event.</summary>
public sealed partial class LiveOpsSubControllerEventsPrepare
{
    private string DescribeWaitingEvents() =>
        _selectableEvents.Count == 0
            ? "The service offers none that this player can have."
            : string.Join(
                ' ',
                _selectableEvents.Select(one =>
                    $"{one.Id} waits for {DescribeOpenCondition(one.Config.GetConditionsMeta())}."
                )
            );

    /// <summary>
    /// Names only the first open condition, in the order date, tutorial, won matches. With 3 of 5
    /// matches won it returns "won matches, 3 of 5"; with 5 of 5 it falls through to the general
    /// text.
    /// </summary>
    private string DescribeOpenCondition(LiveopsEventConditionsMeta conditions)
    {
        var app = controller.AppStateSender;
        if (conditions.GetStartDate(out var start) && start > LiveOpsTimeManager.Now)
            return string.Create(CultureInfo.InvariantCulture, $"{start:d MMMM yyyy, HH:mm}");
        if (conditions.AfterCompletingTutorial && !app.IsTutorialComplete)
            return "the end of the tutorial";
        return conditions.LevelsNeed > app.LevelsComplete
            ? $"won matches, {app.LevelsComplete} of {conditions.LevelsNeed}"
            : "its other conditions";
    }
}
