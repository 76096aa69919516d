using KivoChess.Core;

namespace KivoChess.DailyChallenge;

/// <param name="Date">The changed day.</param>
public sealed record DailyChallengeOnProgressChanged(DailyChallengeMonthData Month, DateTime Date);

/// <summary>Manages the player's progress. It is changed only here, and all changes are saved at once.</summary>
public sealed partial class DailyChallengeDataController
{
    private const string DataKey = "DailyChallenge_Data";

    private readonly DailyChallengeSettings _settings;
    private readonly IDataProvider _dataProvider;
    private DateTime? _startedDay;

    public DailyChallengeDataController(DailyChallengeSettings settings, IDataProvider dataProvider)
    {
        _settings = settings;
        _dataProvider = dataProvider;
        Data = dataProvider.GetValue<DailyChallengeCommonData?>(DataKey, null) ?? CreateNewPlayerData();
        _firstMonth = FindFirstMonth();
        RemoveObsoleteMonths();
    }

    public event Action<DailyChallengeOnProgressChanged>? ProgressChanged;

    /// <summary>Raised when the progress in a day has changed, even if the day is not finished.</summary>
    public event LevelProgressChanged? LevelComplete;

    /// <summary>Raised when the last unfinished day of a month was won.</summary>
    public event Action<DateTime>? CompletedMonth;

    /// <summary>Raised when the player has received the cup of a month.</summary>
    public event Action<DailyChallengeOnProgressChanged>? UpdateAwardState;
    public event Action? MigrationCompleted;

    public DailyChallengeCommonData Data { get; private set; }

    public bool IsTutorialShown
    {
        get => Data.IsTutorialShown;
        set
        {
            Data.IsTutorialShown = value;
            SaveData();
        }
    }

    /// <summary>Returns the progress in a month, and creates it if there is none.</summary>
    public DailyChallengeMonthData GetProgressForMonth(DateTime month)
    {
        CreateMonths([month]);
        return Data.Months![DailyChallengeUtils.ToDateStringBackend(month)];
    }

    /// <summary>
    /// Creates all missing months, and saves them together. If a clock is far ahead there are hundreds, and saving each
    /// one would take seconds.
    /// </summary>
    public void CreateMonths(IEnumerable<DateTime> months)
    {
        var isAnyNew = false;
        foreach (var month in months)
            isAnyNew |= CreateMonth(month);
        if (isAnyNew)
            SaveData();
    }

    public float GetProgressForDay(DateTime day) => GetProgressForMonth(day)[day.Day];

    /// <summary>
    /// Marks a day as started. Its result then counts even if the device's date changes to an earlier one during the
    /// game.
    /// </summary>
    public void StartDay(DateTime day)
    {
        if (day.Date <= DailyChallengeTimeManager.Today)
            _startedDay = day.Date;
    }

    /// <summary>Updates the progress in a day. Finished days never change, and future days do not count.</summary>
    public void UpdateProgressForDay(DateTime date, float progress)
    {
        if (date.Date > DailyChallengeTimeManager.Today && date.Date != _startedDay)
            return;
        var month = GetProgressForMonth(date);
        var known = month[date.Day];
        progress = Math.Clamp(progress, 0, 1);
        if (Constants.IsDone(progress))
            progress = 1;
        if (Constants.IsDone(known) || MathF.Abs(known - progress) <= Constants.Epsilon)
            return;
        month[date.Day] = progress;
        if (!month.IsCompletedMonth && !month.HasUncompletedDays)
        {
            month.IsCompletedMonth = true;
            CompletedMonth?.Invoke(date);
        }
        SaveData();
        LevelComplete?.Invoke(date, progress);
        ProgressChanged?.Invoke(new(month, date));
    }

    public int GetCompletedDaysForMonth(DateTime month) =>
        Data.Months?.GetValueOrDefault(DailyChallengeUtils.ToDateStringBackend(month))?.CompletedDays ?? 0;

    /// <summary>Returns the number of finished days for each month.</summary>
    public Dictionary<DateTime, int> GetAllMonthProgress() =>
        Months.ToDictionary(
            month => month.GetDateFromKey(),
            month => month.IsCompletedMonth ? month.Count : month.CompletedDays
        );

    public List<DateTime> GetCompletedMonthsDates() =>
        [.. Months.Where(month => month.IsCompletedMonth).Select(month => month.GetDateFromKey())];

    /// <summary>Returns the number of days that can still be finished.</summary>
    public int GetAvailableDays()
    {
        var today = DailyChallengeTimeManager.Today;
        return Months
            .Where(month => !month.IsCompletedMonth)
            .Sum(month =>
            {
                var last = month.Key == DailyChallengeUtils.ToDateStringBackend(today) ? today.Day : month.Count;
                return Enumerable.Range(1, last).Count(day => !Constants.IsDone(month[day]));
            });
    }

    public int GetCompletedCupsCount() => Months.Count(month => month.IsAwardReceived);

    public void UpdateAwardStateForMonth(DateTime month, bool state)
    {
        if (Data.Months?.GetValueOrDefault(DailyChallengeUtils.ToDateStringBackend(month)) is not { } record)
            return;
        record.IsAwardReceived = state;
        UpdateAwardState?.Invoke(new(record, month));
        SaveData();
    }

    public void SetCommonDailyChallengeDataAfterMigration(DailyChallengeCommonData data)
    {
        Data = data;
        if (!FirstMonthDataFixed)
            _firstMonth = null;
        SaveData();
        MigrationCompleted?.Invoke();
    }

    /// <summary>Deletes the player's progress. The packs stay, because they are not personal data.</summary>
    public void Clear()
    {
        var data = CreateNewPlayerData();
        data.IsCompletedFileMigrationFor270 = Data.IsCompletedFileMigrationFor270;
        _firstMonth = _startedDay = null;
        SetCommonDailyChallengeDataAfterMigration(data);
    }

    public void CompleteMigrationFor270()
    {
        Data.IsCompletedFileMigrationFor270 = true;
        SaveData();
    }

    /// <returns>False if the month already existed and was valid.</returns>
    private bool CreateMonth(DateTime month)
    {
        var (key, days) = (
            DailyChallengeUtils.ToDateStringBackend(month),
            DateTime.DaysInMonth(month.Year, month.Month)
        );
        Data.Months ??= [];
        if (Data.Months.GetValueOrDefault(key) is not { } known)
            Data.Months[key] = new(key, days);
        else if (known.Count == days && known.Key == key)
            return false;
        else
        {
            known.Key = key;
            known.SetLength(days);
        }
        return true;
    }

    public void SaveData() => _dataProvider.SetValue(DataKey, Data);

    /// <summary>All months with a valid key. Damaged data may contain others.</summary>
    private IEnumerable<DailyChallengeMonthData> Months =>
        Data.Months?.Where(pair => pair.Key == pair.Value?.Key && pair.Value.GetDateFromKey() != default)
            .Select(pair => pair.Value)
        ?? [];

    private static DailyChallengeCommonData CreateNewPlayerData() =>
        new() { InstallDateRaw = DailyChallengeCommonData.ToRaw(DailyChallengeTimeManager.Now) };
}
