using System.Globalization;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.LiveOps;

/// <summary>
/// Conditions for the start of an event. If several events can start, the one whose condition has the highest number is
/// preferred.
/// </summary>
public enum LiveOpsConditionType
{
    None = 0,
    max_days_after_install = 1,
    max_sessions_after_install = 2,
    start_date = 20,
    days_since_install = 30,
    sessions_since_install = 40,
    levels_need = 50,
    after_completing_tutorial = 60,
}

public sealed class LiveOpsCondition
{
    public LiveOpsCondition(string key, string? value)
    {
        // Upper and lower case matter. Digits are read as the value of a type.
        if (!Enum.TryParse(key, ignoreCase: false, out LiveOpsConditionType type))
        {
            World.Current.Log.Error($"Can't parse condition: {key}");
            return;
        }
        ConditionType = type;
        Value = value;
        IsReal =
            type != LiveOpsConditionType.None
            && !string.IsNullOrEmpty(value)
            && value != "0"
            && !value.Equals("false", StringComparison.OrdinalIgnoreCase);
    }

    public LiveOpsConditionType ConditionType { get; }
    public string? Value { get; }

    /// <summary>False for a condition that is always met, such as 0 days.</summary>
    public bool IsReal { get; }

    /// <summary>Returns the value as a number or flag.</summary>
    /// <exception cref="FormatException">The value has another type.</exception>
    public T GetValue<T>() => (T)Convert.ChangeType(Value ?? "", typeof(T), CultureInfo.InvariantCulture);
}

/// <summary>Values of all conditions. The same class also holds how far the player is with each of them.</summary>
public sealed class LiveopsEventConditionsMeta
{
    [JsonProperty("start_date")]
    public string? StartDate;

    [JsonProperty("days_since_install")]
    public int DaysSinceInstall;

    [JsonProperty("max_days_after_install")]
    public int MaxDaysAfterInstall;

    [JsonProperty("sessions_since_install")]
    public int SessionsSinceInstall;

    [JsonProperty("max_sessions_after_install")]
    public int MaxSessionsAfterInstall;

    [JsonProperty("levels_need")]
    public int LevelsNeed;

    [JsonProperty("after_completing_tutorial")]
    public bool AfterCompletingTutorial;

    /// <summary>Returns the start date in local time.</summary>
    public bool GetStartDate(out DateTime dateTime) => StartDates.Get(StartDate, out dateTime);

    /// <summary>
    /// Stores the value of a condition. A value that cannot be read is skipped, so that the event stays usable.
    /// </summary>
    internal void Apply(LiveOpsCondition condition)
    {
        try
        {
            switch (condition.ConditionType)
            {
                case LiveOpsConditionType.max_days_after_install:
                    MaxDaysAfterInstall = GetDays(condition);
                    break;
                case LiveOpsConditionType.max_sessions_after_install:
                    MaxSessionsAfterInstall = condition.GetValue<int>();
                    break;
                case LiveOpsConditionType.start_date:
                    StartDate = condition.Value;
                    break;
                case LiveOpsConditionType.days_since_install:
                    DaysSinceInstall = GetDays(condition);
                    break;
                case LiveOpsConditionType.sessions_since_install:
                    SessionsSinceInstall = condition.GetValue<int>();
                    break;
                case LiveOpsConditionType.levels_need:
                    LevelsNeed = condition.GetValue<int>();
                    break;
                case LiveOpsConditionType.after_completing_tutorial:
                    AfterCompletingTutorial = condition.GetValue<bool>();
                    break;
            }
        }
        catch (Exception problem) when (problem is FormatException or OverflowException)
        {
            World.Current.Log.Error(
                $"{LiveOpsSettings.Tag} The condition {condition.ConditionType} is ignored, "
                    + $"because it cannot be '{condition.Value}'"
            );
        }
    }

    /// <summary>Limits the number of days, because the service may use a huge one for "never" or "any".</summary>
    private static int GetDays(LiveOpsCondition condition) =>
        (int)Math.Clamp(condition.GetValue<double>(), 0, 1_000_000);
}
