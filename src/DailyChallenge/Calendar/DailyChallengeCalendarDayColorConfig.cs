/*
 * Looks up the calendar's colours by key in the current theme and stores them for the months and
 * days, which hold a reference to this object. DailyChallengeCalendarDataController calls
 * UpdateColors before it builds all months, also after a theme change. Before the first call, the
 * properties hold the default colour.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Colours of the days, which are read once for each theme.</summary>
public sealed class DailyChallengeCalendarDayColorConfig
{
    public Color ColorProgressBarBackSelected { get; private set; }
    public Color ColorProgressBarBackDefault { get; private set; }
    public Color ColorProgressBarSelected { get; private set; }
    public Color ColorProgressBarDefault { get; private set; }
    public Color ColorDaySelected { get; private set; }
    public Color ColorDayLocked { get; private set; }
    public Color ColorDayUnlocked { get; private set; }
    public Color ColorCalendarBackground { get; private set; }

    public void UpdateColors()
    {
        ColorProgressBarBackSelected = Of("calendar_day_progress_bar_back_selected");
        ColorProgressBarBackDefault = Of("calendar_day_progress_bar_back_default");
        ColorProgressBarSelected = Of("calendar_day_progress_bar_select");
        ColorProgressBarDefault = Of("calendar_day_progress_bar_default");
        ColorDaySelected = Of("text_calendar_day_selected");
        ColorDayLocked = Of("text_calendar_day_locked");
        ColorDayUnlocked = Of("text_calendar_day_unlocked");
        ColorCalendarBackground = Of("back_calendar_month");

        // A key that the theme lacks gives the default colour, which replaces the stored one, so
        // no colour of the previous theme remains.
        static Color Of(string key) => ThemeManager.GetColorStatic(key, out var color) ? color : default;
    }
}
