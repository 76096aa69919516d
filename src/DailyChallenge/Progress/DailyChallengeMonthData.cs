using Newtonsoft.Json;

namespace KivoChess.DailyChallenge;

/// <summary>Progress in each day of a month, from 0 to 1.</summary>
public sealed class DailyChallengeMonthData
{
    public string Key = "";

    /// <summary>Whether the player has received the cup in the calendar.</summary>
    public bool IsAwardReceived;

    /// <summary>Whether all days of the month were finished. Never becomes false again.</summary>
    public bool IsCompletedMonth;

    [JsonProperty("_days")]
    private float[]? _days;

    public DailyChallengeMonthData() { }

    public DailyChallengeMonthData(string key, int days)
    {
        Key = key;
        _days = new float[days];
    }

    /// <summary>Progress in a day. The first day is 1. Returns -1 for a day that the month does not have.</summary>
    public float this[int day]
    {
        get => _days is not null && day >= 1 && day <= _days.Length ? _days[day - 1] : -1;
        set
        {
            if (_days is not null && day >= 1 && day <= _days.Length)
                _days[day - 1] = value;
        }
    }

    public int Count => _days?.Length ?? -1;

    [JsonIgnore]
    public int CompletedDays => _days?.Count(Constants.IsDone) ?? 0;

    [JsonIgnore]
    public bool HasUncompletedDays => _days is null || !_days.All(Constants.IsDone);

    /// <summary>Whether the player has started a day of the month, or has received its cup.</summary>
    [JsonIgnore]
    public bool IsPlayed => IsCompletedMonth || IsAwardReceived || _days?.Any(static day => day > 0) == true;

    public DateTime GetDateFromKey() => DailyChallengeUtils.FromDateStringBackend(Key, out var month) ? month : default;

    /// <summary>Corrects damaged data with a wrong number of days. Valid days stay.</summary>
    public void SetLength(int days)
    {
        _days ??= [];
        Array.Resize(ref _days, days);
        for (var i = 0; i < days; i++)
            _days[i] = float.IsFinite(_days[i]) ? Math.Clamp(_days[i], 0, 1) : 0;
    }
}
