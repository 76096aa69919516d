using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>The calendar's pages, from the player's first month to this one, and which of them it opens with.</summary>
public sealed class DailyChallengeCalendarDataController
{
    private readonly List<DailyChallengeCalendarMonthData> _monthsDataList = [];
    private readonly DailyChallengeCalendarDayColorConfig _colorConfig = new();
    private DailyChallengeDataController _dataController = null!;

    /// <summary>The calendar should be drawn anew.</summary>
    public event Action? CalendarDataChanged;

    /// <summary>-1 without any page.</summary>
    public int OpeningMonthIndex { get; set; }

    /// <summary>Full months whose cup was not handed over yet.</summary>
    public List<int> MonthIndicesForAnimation { get; } = [];

    /// <summary>The last change of a day has finished it. Holds until the calendar has shown it.</summary>
    public bool IsLevelCompleted { get; set; }
    public DateTime CurrentLevelDate { get; set; }

    private static DateTime Today => DailyChallengeTimeManager.Today;

    public void Initialize(DailyChallengeDataController dataController, DailyChallengeController controller, LocalizationControllerBase localization)
    {
        _dataController = dataController;
        dataController.LevelComplete += (date, progress) => (CurrentLevelDate, IsLevelCompleted) = (date, Constants.IsDone(progress));
        dataController.ProgressChanged += change =>
        {
            Build(change.Date);
            UpdateSelectedMonth(change.Date);
            CalendarDataChanged?.Invoke();
        };
        dataController.UpdateAwardState += change => Build(change.Date);
        dataController.MigrationCompleted += BuildAll;
        controller.OnDateChanged += BuildAll;
        ThemeManager.OnThemeChanged += BuildAll;
        localization.OnLanguageChange += BuildAll;      // weeks may begin with another day
        BuildAll();
    }

    public IReadOnlyList<DailyChallengeCalendarMonthData> GetMonthsData() => _monthsDataList;
    public DailyChallengeCalendarMonthData GetMonthByIndex(int index) => _monthsDataList[index];
    public int IndexOf(DateTime month) => _monthsDataList.FindIndex(page => page.Month.Year == month.Year && page.Month.Month == month.Month);

    public static DayOfWeek GetFirstDayOfWeek() => World.Current.SystemSettings.FirstDayOfWeek;

    /// <summary>For a calendar that is opened afresh: the newest month in which something can be played.</summary>
    public void ResetCalendarSelectedMonth()
    {
        CancelCompletionAnimation();
        var open = _monthsDataList.FindLastIndex(month => !month.IsCompletedMonth && !month.IsCompletedAllAvailableDays);
        OpeningMonthIndex = open >= 0 ? open : _monthsDataList.Count - 1;
        FindMonthsForAnimation();
    }

    /// <summary>For a calendar that is opened to show this month.</summary>
    public void SetCalendarSelectedMonth(DateTime month)
    {
        CancelCompletionAnimation();
        MonthIndicesForAnimation.Clear();
        OpeningMonthIndex = IndexOf(month) is >= 0 and var page ? page : _monthsDataList.Count - 1;
    }

    /// <summary>No star will fly: the day is as it is.</summary>
    private void CancelCompletionAnimation()
    {
        if (IndexOf(CurrentLevelDate) is >= 0 and var page && _monthsDataList[page].Days.Find(day => day.Date == CurrentLevelDate.Date) is { } day) day.IgnoreProgressForAnimation = false;
        ResetCompletedLevel();
    }

    public void ResetCompletedLevel() => (IsLevelCompleted, CurrentLevelDate) = (false, default);

    private void UpdateSelectedMonth(DateTime date)
    {
        OpeningMonthIndex = IndexOf(IsLevelCompleted ? CurrentLevelDate : date);
        FindMonthsForAnimation();
    }

    private void FindMonthsForAnimation()
    {
        MonthIndicesForAnimation.Clear();
        for (var i = 0; i < _monthsDataList.Count; i++)
            if (_monthsDataList[i] is { IsCompletedMonth: true, IsAwardReceived: false }) MonthIndicesForAnimation.Add(i);
    }

    /// <summary>A clock that was set back behind the first month must not leave the player without a calendar.</summary>
    private void BuildAll()
    {
        _colorConfig.UpdateColors();
        _monthsDataList.Clear();
        var (from, to) = (_dataController.FirstMonthData, Today);
        if (from > to) (from, to) = (to, from);
        List<DateTime> months = [];
        for (var month = new DateTime(from.Year, from.Month, 1); month <= to; month = month.AddMonths(1)) months.Add(month);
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
            .. Enumerable.Range(1, progress.Count).Select(day => new DailyChallengeCalendarDayData(page.Month.AddDays(day - 1), progress[day], _colorConfig)
            {
                IgnoreProgressForAnimation = IsLevelCompleted && CurrentLevelDate.Date == page.Month.AddDays(day - 1),
            }),
        ];
        (page.IsAwardReceived, page.IsCompletedMonth) = (progress.IsAwardReceived, progress.IsCompletedMonth);
        page.IsCompletedAllAvailableDays = progress.IsCompletedMonth
            || (page.Month.Year == Today.Year && page.Month.Month == Today.Month && Enumerable.Range(1, Today.Day).All(day => Constants.IsDone(progress[day])));
    }
}
