/*
 * Fills the month heading and the counter of won days from the month's data whenever
 * UpdateProgress is called.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Shows the name of a month and the number of won days.</summary>
public sealed class DailyChallengeCalendarMonthInfo : Component
{
    [Authored]
    private LocalizedRichTextField _textMonth = null!;

    [Authored]
    private Label _textProgress = null!;

    [Authored]
    private Node _imageProgress = null!;

    [Authored]
    private Node _starProgress = null!;

    public void UpdateProgress(DailyChallengeCalendarMonthData month, bool usesPictures)
    {
        _textMonth.Values = [month.Month.Year];
        // The month is padded to two digits, so March 2024 gives the key month_03_year with 2024
        // as its value.
        _textMonth.KeyProperty = string.Create(CultureInfo.InvariantCulture, $"month_{month.Month.Month:00}_year");
        _textProgress.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"{month.CompletedDays}/{DateTime.DaysInMonth(month.Month.Year, month.Month.Month)}"
        );
        // One of the two icons is visible at a time, a picture or a star.
        _imageProgress.Active = usesPictures;
        _starProgress.Active = !usesPictures;
    }
}
