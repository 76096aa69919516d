using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using static KivoChess.Offers.RateUsAnalytics;

namespace KivoChess.Offers;

public enum RateEventType
{
    Success = 0,
    Failure = 1,

    /// <summary>The player was asked as planned.</summary>
    ShowingRateUs = 2,

    /// <summary>
    /// Other code has asked for a rating. This delays the next planned question, but does not replace it.
    /// </summary>
    ShowingRateUsWithoutModule = 3,
}

/// <param name="Result">Whether the player may be asked now.</param>
public sealed record RateUsResponse(RateUsConfig Config, bool Result);

/// <summary>Saved data of an older rating question that this one replaces.</summary>
/// <param name="ActualImpressionIndex">Number of planned questions that were asked.</param>
/// <param name="LastShowSuccess">Number of wins at the last question.</param>
/// <param name="TimeAfterShowingRate">
/// Time of the last question, in the format of <see cref="DateTime.ToBinary"/>.
/// </param>
public sealed record RateUsMigrationData(
    int SuccessCounter,
    int ActualImpressionIndex,
    int LastShowSuccess,
    FailedCounter FailedCounter,
    long TimeAfterShowingRate,
    bool AlreadyRated
);

/// <summary>
/// Decides when the player may be asked for a rating: after a planned number of wins, not soon after failures or the
/// last question, and never again after a positive answer. All counters are saved.
/// </summary>
public sealed partial class RateUsLogicController(
    IDataProvider dataProvider,
    IConfigController configController,
    INativeRateUsProvider nativeRateUsProvider,
    RateUsConfig defaultConfig
)
{
    private const string SuccessCounterKey = "rate_showing_count";
    private const string ImpressionKey = "rate_actual_impression_index";
    private const string LastShowSuccessKey = "rate_last_show_Index";
    private const string LastShowTimeKey = "rate_time";
    private const string RatedKey = "rate_already_rated";
    private const string FailedCounterKey = "rate_actual_level_fail_array";

    /// <summary>
    /// The time of the last question is saved as UTC ticks, but with the flag that .NET uses for local dates.
    /// </summary>
    private const long LocalTimeFlag = long.MinValue;

    private readonly List<RateFailedReason> _lastFailedReasons = [];
    private FailedCounter? _failedCounter;
    private RateUsResponse? _cachedResponse;

    /// <summary>Reasons why the last check did not allow a question.</summary>
    public IReadOnlyList<RateFailedReason> LastFailedReasons => _lastFailedReasons;

    public int SuccessCounter
    {
        get => ReadSaved(SuccessCounterKey, 1) - 1;
        private set => dataProvider.SetValue(SuccessCounterKey, value + 1);
    }

    public bool AlreadyRated
    {
        get => ReadSaved(RatedKey, 0) == 1;
        set => dataProvider.SetValue(RatedKey, value ? 1 : 0);
    }

    private int ActualImpressionIndex
    {
        get => ReadSaved(ImpressionKey, 0);
        set => dataProvider.SetValue(ImpressionKey, value);
    }

    /// <summary>Number of wins at the last question.</summary>
    private int LastShowSuccess
    {
        get => ReadSaved(LastShowSuccessKey, 0);
        set => dataProvider.SetValue(LastShowSuccessKey, value);
    }

    /// <summary>
    /// Returns whether the player may be asked for a rating. At the end of a match, this is decided before the result
    /// is shown, and cached until <see cref="ClearCachedResponse"/> is called.
    /// </summary>
    public RateUsResponse NeedShowRateUs()
    {
        var config = GetConfigFromNative();
        if (!CanUseCachedResponse(config))
            _cachedResponse = new(config, CanShowRateUs(config) && ConditionsCheck(config) && ImpressionsCheck(config));
        return _cachedResponse;
    }

    public void ClearCachedResponse() => _cachedResponse = null;

    /// <summary>
    /// Returns whether the cached response is still valid. A positive response becomes invalid when the question can no
    /// longer be shown.
    /// </summary>
    [MemberNotNullWhen(true, nameof(_cachedResponse))]
    public bool CanUseCachedResponse(RateUsConfig config) =>
        _cachedResponse is { } known && (!known.Result || CanShowRateUs(config));

    /// <summary>
    /// Returns whether the question can be shown. The platform's dialog needs the internet, the game's own window does
    /// not.
    /// </summary>
    public bool CanShowRateUs(RateUsConfig config) =>
        config.IsEnabled && !AlreadyRated && (config.CustomUiForAndroid || ApplicationUtils.IsInternetConnection);

    public void RegisterEvent(RateEventType eventType)
    {
        var config = GetConfigFromNative();
        switch (eventType)
        {
            case RateEventType.Success:
                SuccessCounter++;
                GetFailedCounter(config).AddWin();
                SaveFailedCounter();
                break;
            case RateEventType.Failure:
                GetFailedCounter(config).AddFailure();
                SaveFailedCounter();
                break;
            case RateEventType.ShowingRateUs:
                if (!ImpressionsCheck(config))
                    return;
                if (ActualImpressionIndex < config.Impressions.Count)
                    ActualImpressionIndex++;
                LastShowSuccess = SuccessCounter;
                SaveLastRateShowingTime();
                break;
            case RateEventType.ShowingRateUsWithoutModule:
                SaveLastRateShowingTime();
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(eventType), eventType, null);
        }
    }

    /// <summary>Continues with the saved data of an older rating question.</summary>
    public void MigrateFromCustomRate(RateUsMigrationData data)
    {
        SuccessCounter = data.SuccessCounter;
        ActualImpressionIndex = data.ActualImpressionIndex;
        LastShowSuccess = data.LastShowSuccess;
        AlreadyRated = data.AlreadyRated;
        dataProvider.SetValue(LastShowTimeKey, data.TimeAfterShowingRate);
        if (data.FailedCounter.Array.Count == 0)
            return;
        _failedCounter = data.FailedCounter;
        SaveFailedCounter();
    }

    /// <summary>Always checks all conditions, because all reasons are reported.</summary>
    private bool ConditionsCheck(RateUsConfig config)
    {
        _lastFailedReasons.Clear();
        var failed = GetFailedCounter(config);
        Refuse(IsTooSoon(config.DaysAfterAnr, nativeRateUsProvider.GetLastAnrDateTime()), RateFailedReason.anr);
        Refuse(IsTooSoon(config.DaysAfterCrash, nativeRateUsProvider.GetLastCrashDateTime()), RateFailedReason.crash);
        Refuse(IsTooSoon(config.DaysAfterRate, TimeSinceLastRateShowing), RateFailedReason.days_after_rate);
        // Never asks a player who has just lost, regardless of the settings.
        Refuse(
            failed.FailuresSinceLastWin() > 0
                || (config.ActualLevelError >= 0 && failed.FailuresBeforeLastWin() > config.ActualLevelError),
            RateFailedReason.level_failed
        );
        Refuse(
            config.PrevLevelError >= 0 && failed.FailuresBeforeEarlierWins() > config.PrevLevelError,
            RateFailedReason.previous_level_failed
        );
        return _lastFailedReasons.Count == 0;

        void Refuse(bool refused, RateFailedReason reason)
        {
            if (refused)
                _lastFailedReasons.Add(reason);
        }
    }

    private bool ImpressionsCheck(RateUsConfig config) =>
        ActualImpressionIndex < config.Impressions.Count
            ? SuccessCounter >= config.Impressions[ActualImpressionIndex]
            : SuccessCounter - LastShowSuccess >= config.Interval;

    private static bool IsTooSoon(int days, TimeSpan? since) =>
        days >= 1 && since is { } passed && passed.TotalDays < days;

    /// <summary>
    /// Time since the last question, or null if there was none. If the clock was set ahead at that time, the question
    /// seems to be in the future. The difference then counts as past, so that the waiting time ends.
    /// </summary>
    private TimeSpan? TimeSinceLastRateShowing =>
        ReadSaved(LastShowTimeKey, 0L) is not 0 and var shown
            ? TimeSpan.FromTicks(World.Current.Clock.Utc.Ticks - (shown & ~LocalTimeFlag)).Duration()
            : null;

    private void SaveLastRateShowingTime() =>
        dataProvider.SetValue(LastShowTimeKey, World.Current.Clock.Utc.Ticks | LocalTimeFlag);

    private FailedCounter GetFailedCounter(RateUsConfig config)
    {
        _failedCounter ??= ReadSaved<FailedCounter?>(FailedCounterKey, null) is { Array: not null } known
            ? known
            : new();
        if (_failedCounter.Resize(config.PrevLevelCounted + 2))
            SaveFailedCounter();
        return _failedCounter;
    }

    /// <summary>
    /// Returns a saved value, or the default if it is damaged, because an exception would interrupt the end of a match.
    /// </summary>
    private T ReadSaved<T>(string key, T usual)
    {
        try
        {
            return dataProvider.GetValue(key, usual);
        }
        catch (Exception problem)
        {
            World.Current.Log.Warn($"The saved value '{key}' is damaged, so the default is used: {problem.Message}");
            return usual;
        }
    }

    private void SaveFailedCounter() => dataProvider.SetValue(FailedCounterKey, _failedCounter);
}
