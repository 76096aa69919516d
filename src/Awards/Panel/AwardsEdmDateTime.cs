/*
 * Reads six text fields as one date and time, which AwardsEdmCreateEventAward requests when the
 * tester creates an award. GetDateTime passes each field through ReadField, which answers text
 * that is no number with the current value and a number out of range with 0. For the year, month
 * and day a 0 means no result, while for the time it is a usable value. The two buttons fill in
 * the current date or time, and their handlers are attached only while the component is active.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>A date and a time with a field for each part. Empty fields have the current value.</summary>
public sealed class AwardsEdmDateTime : Component
{
    private const int MaxYear = 2100;

    [Authored]
    private TextField _yearField = null!;

    [Authored]
    private TextField _monthField = null!;

    [Authored]
    private TextField _dayField = null!;

    [Authored]
    private TextField _hourField = null!;

    [Authored]
    private TextField _minuteField = null!;

    [Authored]
    private TextField _secondField = null!;

    [Authored]
    private Button _dateButton = null!;

    [Authored]
    private Button _timeButton = null!;

    /// <summary>
    /// Returns the entered date and time, or null if the date does not exist, such as 30 February. An invalid part of
    /// the time counts as 0.
    /// </summary>
    public DateTime? GetDateTime()
    {
        // Read once, so that the defaults of all fields belong to the same moment.
        var now = ETime.Now;
        var (year, month) = (ReadField(_yearField, now.Year, MaxYear), ReadField(_monthField, now.Month, 12));
        if (year == 0 || month == 0)
            return null;
        // The upper limit depends on the year and month: 30 in February 2023 exceeds 28 and
        // becomes 0. DateTime.DaysInMonth throws for a month of 0, so the check above has to come
        // first.
        var day = ReadField(_dayField, now.Day, DateTime.DaysInMonth(year, month));
        return day == 0
            ? null
            : new(
                year,
                month,
                day,
                ReadField(_hourField, now.Hour, 23),
                ReadField(_minuteField, now.Minute, 59),
                ReadField(_secondField, now.Second, 59)
            );
    }

    public void OnDateClick()
    {
        var now = ETime.Now;
        _yearField.Text = ToText(now.Year);
        _monthField.Text = ToText(now.Month);
        _dayField.Text = ToText(now.Day);
    }

    public void OnTimeButtonClick()
    {
        var now = ETime.Now;
        _hourField.Text = ToText(now.Hour);
        _minuteField.Text = ToText(now.Minute);
        _secondField.Text = ToText(now.Second);
    }

    protected override void OnActivated()
    {
        _dateButton.Clicked += OnDateClick;
        _timeButton.Clicked += OnTimeButtonClick;
    }

    protected override void OnDeactivated()
    {
        _dateButton.Clicked -= OnDateClick;
        _timeButton.Clicked -= OnTimeButtonClick;
    }

    /// <summary>
    /// With a limit of 12, "7" gives 7, "13" and "-1" give 0, and an empty field gives now.
    /// </summary>
    private static int ReadField(TextField field, int now, int most) =>
        !int.TryParse(field.Text, CultureInfo.InvariantCulture, out var number) ? now
        : number < 0 || number > most ? 0
        : number;

    private static string ToText(int number) => number.ToString(CultureInfo.InvariantCulture);
}
