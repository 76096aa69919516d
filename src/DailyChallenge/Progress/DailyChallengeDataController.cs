using KivoChess.Core;

namespace KivoChess.DailyChallenge;

/// <param name="Date">The day that changed.</param>
public sealed record DailyChallengeOnProgressChanged(DailyChallengeMonthData Month, DateTime Date);

/// <summary>The player's days. Nobody else changes them, and every change is stored at once.</summary>
public sealed partial class DailyChallengeDataController
{
    private const string DataKey = "DailyChallenge_Data";

    private readonly DailyChallengeSettings _settings;
    private readonly IDataProvider _dataProvider;
    private DateTime? _startedDay;

    public DailyChallengeDataController(DailyChallengeSettings settings, IDataProvider dataProvider)
    {
        (_settings, _dataProvider) = (settings, dataProvider);
        Data = dataProvider.GetValue<DailyChallengeCommonData?>(DataKey, null) ?? CreateNewPlayerData();
        _firstMonth = FindFirstMonth();
        RemoveObsoleteMonths();
    }

    public event Action<DailyChallengeOnProgressChanged>? ProgressChanged;

    /// <summary>On every change of a day, also of one that is not done.</summary>
    public event LevelProgressChanged? LevelComplete;

    /// <summary>Its last open day was won.</summary>
    public event Action<DateTime>? CompletedMonth;

    /// <summary>A month's cup was handed over.</summary>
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

    /// <summary>Made when there is none yet.</summary>
    public DailyChallengeMonthData GetProgressForMonth(DateTime month)
    {
        CreateMonths([month]);
        return Data.Months![DailyChallengeUtils.ToDateStringBackend(month)];
    }

    /// <summary>All that a calendar shows. They are stored together: one after the other, the hundreds of a clock that is far ahead take seconds.</summary>
    public void CreateMonths(IEnumerable<DateTime> months)
    {
        var isAnyNew = false;
        foreach (var month in months) isAnyNew |= CreateMonth(month);
        if (isAnyNew) SaveData();
    }

    public float GetProgressForDay(DateTime day) => GetProgressForMonth(day)[day.Day];

    /// <summary>From now on the day counts, also if it is still to come when it is won: the clock may be set back meanwhile, or the player travels west.</summary>
    public void StartDay(DateTime day)
    {
        if (day.Date <= DailyChallengeTimeManager.Today) _startedDay = day.Date;
    }

    /// <summary>A day that is done never changes again, and days to come do not count.</summary>
    public void UpdateProgressForDay(DateTime date, float progress)
    {
        if (date.Date > DailyChallengeTimeManager.Today && date.Date != _startedDay) return;
        var month = GetProgressForMonth(date);
        var known = month[date.Day];
        progress = Math.Clamp(progress, 0, 1);
        if (Constants.IsDone(progress)) progress = 1;
        if (Constants.IsDone(known) || MathF.Abs(known - progress) <= Constants.Epsilon) return;
        month[date.Day] = progress;
        if (!month.IsCompletedMonth && !month.HasOpenDays)
        {
            month.IsCompletedMonth = true;
            CompletedMonth?.Invoke(date);
        }
        SaveData();
        LevelComplete?.Invoke(date, progress);
        ProgressChanged?.Invoke(new(month, date));
    }

    public int GetCompletedDaysForMonth(DateTime month) => Data.Months?.GetValueOrDefault(DailyChallengeUtils.ToDateStringBackend(month))?.CompletedDays ?? 0;

    /// <summary>Finished days by month.</summary>
    public Dictionary<DateTime, int> GetAllMonthProgress() => Months.ToDictionary(month => month.GetDateFromKey(), month => month.IsCompletedMonth ? month.Count : month.CompletedDays);

    public List<DateTime> GetCompletedMonthsDates() => [.. Months.Where(month => month.IsCompletedMonth).Select(month => month.GetDateFromKey())];

    /// <summary>Days that can still be played.</summary>
    public int GetAvailableDays()
    {
        var today = DailyChallengeTimeManager.Today;
        return Months.Where(month => !month.IsCompletedMonth).Sum(month =>
        {
            var last = month.Key == DailyChallengeUtils.ToDateStringBackend(today) ? today.Day : month.Count;
            return Enumerable.Range(1, last).Count(day => !Constants.IsDone(month[day]));
        });
    }

    public int GetCompletedCupsCount() => Months.Count(month => month.IsAwardReceived);

    public void UpdateAwardStateForMonth(DateTime month, bool state)
    {
        if (Data.Months?.GetValueOrDefault(DailyChallengeUtils.ToDateStringBackend(month)) is not { } record) return;
        record.IsAwardReceived = state;
        UpdateAwardState?.Invoke(new(record, month));
        SaveData();
    }

    public void SetCommonDailyChallengeDataAfterMigration(DailyChallengeCommonData data)
    {
        Data = data;
        if (!FirstMonthDataFixed) _firstMonth = null;
        SaveData();
        MigrationCompleted?.Invoke();
    }

    /// <summary>The player wants to be forgotten. Packs are not his, and stay.</summary>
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

    /// <returns>False when it was there, and whole.</returns>
    private bool CreateMonth(DateTime month)
    {
        var (key, days) = (DailyChallengeUtils.ToDateStringBackend(month), DateTime.DaysInMonth(month.Year, month.Month));
        Data.Months ??= [];
        if (Data.Months.GetValueOrDefault(key) is not { } known) Data.Months[key] = new(key, days);
        else if (known.Count == days && known.Key == key) return false;
        else
        {
            known.Key = key;
            known.SetLength(days);
        }
        return true;
    }

    public void SaveData() => _dataProvider.SetValue(DataKey, Data);

    /// <summary>Only those whose key is a month: a damaged record may hold anything.</summary>
    private IEnumerable<DailyChallengeMonthData> Months =>
        Data.Months?.Where(pair => pair.Key == pair.Value?.Key && pair.Value.GetDateFromKey() != default).Select(pair => pair.Value) ?? [];

    private static DailyChallengeCommonData CreateNewPlayerData() => new() { InstallDateRaw = DailyChallengeCommonData.ToRaw(DailyChallengeTimeManager.Now) };
}
