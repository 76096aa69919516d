using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>
/// Manages the months of the calendar, from the player's first one to the current one, and decides which of them it
/// shows first.
/// </summary>
public sealed class DailyChallengeCalendarDataController
{
    private readonly List<DailyChallengeCalendarMonthData> _monthsDataList = [];
    private readonly DailyChallengeCalendarDayColorConfig _colorConfig = new();
    private DailyChallengeDataController _dataController = null!;

    /// <summary>Raised when the calendar has to be drawn again.</summary>
    public event Action? CalendarDataChanged;

    /// <summary>Index of the month that is shown first, or -1 if there are no months.</summary>
    public int OpeningMonthIndex { get; set; }

    /// <summary>Indices of completed months whose cup the player has not received yet.</summary>
    public List<int> MonthIndicesForAnimation { get; } = [];

    /// <summary>Whether the player has finished a day that the calendar does not show as finished yet.</summary>
    public bool IsLevelCompleted { get; set; }
    public DateTime CurrentLevelDate { get; set; }

    private static DateTime Today => DailyChallengeTimeManager.Today;

    public void Initialize(
        DailyChallengeDataController dataController,
        DailyChallengeController controller,
        LocalizationControllerBase localization
    )
    {
        _dataController = dataController;
        dataController.LevelComplete += (date, progress) =>
        {
            CurrentLevelDate = date;
            IsLevelCompleted = Constants.IsDone(progress);
        };
        dataController.ProgressChanged += change =>
        {
            Build(change.Date);
            UpdateSelectedMonth(change.Date);
            CalendarDataChanged?.Invoke();
        };
        dataController.UpdateAwardState += change => Build(change.Date);
        dataController.MigrationCompleted += BuildAllMonths;
        controller.OnDateChanged += BuildAllMonths;
        ThemeManager.OnThemeChanged += BuildAllMonths;
        localization.OnLanguageChange += BuildAllMonths; // the first day of the week may change
        BuildAllMonths();
    }

    public IReadOnlyList<DailyChallengeCalendarMonthData> GetMonthsData() => _monthsDataList;

    public DailyChallengeCalendarMonthData GetMonthByIndex(int index) => _monthsDataList[index];

    public int IndexOf(DateTime month) =>
        _monthsDataList.FindIndex(page => page.Month.Year == month.Year && page.Month.Month == month.Month);

    public static DayOfWeek GetFirstDayOfWeek() => World.Current.SystemSettings.FirstDayOfWeek;

    /// <summary>Selects the newest month in which the player can still finish a day.</summary>
    public void ResetCalendarSelectedMonth()
    {
        CancelCompletionAnimation();
        var open = _monthsDataList.FindLastIndex(month =>
            !month.IsCompletedMonth && !month.IsCompletedAllAvailableDays
        );
        OpeningMonthIndex = open >= 0 ? open : _monthsDataList.Count - 1;
        FindMonthsForAnimation();
    }

    /// <summary>Selects this month.</summary>
    public void SetCalendarSelectedMonth(DateTime month)
    {
        CancelCompletionAnimation();
        MonthIndicesForAnimation.Clear();
        OpeningMonthIndex = IndexOf(month) is >= 0 and var page ? page : _monthsDataList.Count - 1;
    }

    /// <summary>Shows the last finished day without its animation.</summary>
    private void CancelCompletionAnimation()
    {
        if (
            IndexOf(CurrentLevelDate) is >= 0 and var page
            && _monthsDataList[page].Days.Find(day => day.Date == CurrentLevelDate.Date) is { } day
        )
            day.IgnoreProgressForAnimation = false;
        ResetCompletedLevel();
    }

    public void ResetCompletedLevel()
    {
        IsLevelCompleted = false;
        CurrentLevelDate = default;
    }

    private void UpdateSelectedMonth(DateTime date)
    {
        OpeningMonthIndex = IndexOf(IsLevelCompleted ? CurrentLevelDate : date);
        FindMonthsForAnimation();
    }

    private void FindMonthsForAnimation()
    {
        MonthIndicesForAnimation.Clear();
        for (var i = 0; i < _monthsDataList.Count; i++)
            if (_monthsDataList[i] is { IsCompletedMonth: true, IsAwardReceived: false })
                MonthIndicesForAnimation.Add(i);
    }

    /// <summary>
    /// Creates all months again. The calendar is never empty, even if the clock was set back to before its first month.
    /// </summary>
    private void BuildAllMonths()
    {
        _colorConfig.UpdateColors();
        _monthsDataList.Clear();
        var (from, to) = (_dataController.FirstMonthData, Today);
        if (from > to)
            (from, to) = (to, from);
        List<DateTime> months = [];
        for (var month = new DateTime(from.Year, from.Month, 1); month <= to; month = month.AddMonths(1))
            months.Add(month);
        _dataController.CreateMonths(months);
        months.ForEach(Build);
        UpdateSelectedMonth(Today);
        CalendarDataChanged?.Invoke();
    }

    private void Build(DateTime date)
    {
        var progress = _dataController.GetProgressForMonth(date);
        var known = IndexOf(date);
        if (known < 0)
        {
            known = _monthsDataList.Count;
            _monthsDataList.Add(new(progress.Key, new(date.Year, date.Month, 1), _colorConfig));
        }
        var page = _monthsDataList[known];
        var blanks = ((int)page.Month.DayOfWeek - (int)GetFirstDayOfWeek() + 7) % 7;
        page.Days =
        [
            .. Enumerable.Repeat(new DailyChallengeCalendarDayData(null, 0, _colorConfig), blanks),
            .. Enumerable
                .Range(1, progress.Count)
                .Select(day => new DailyChallengeCalendarDayData(
                    page.Month.AddDays(day - 1),
                    progress[day],
                    _colorConfig
                )
                {
                    IgnoreProgressForAnimation =
                        IsLevelCompleted && CurrentLevelDate.Date == page.Month.AddDays(day - 1),
                }),
        ];
        page.IsAwardReceived = progress.IsAwardReceived;
        page.IsCompletedMonth = progress.IsCompletedMonth;
        page.IsCompletedAllAvailableDays =
            progress.IsCompletedMonth
            || (
                page.Month.Year == Today.Year
                && page.Month.Month == Today.Month
                && Enumerable.Range(1, Today.Day).All(day => Constants.IsDone(progress[day]))
            );
    }
}
