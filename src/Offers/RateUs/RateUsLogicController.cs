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
    /// <summary>The player is asked as planned.</summary>
    ShowingRateUs = 2,
    /// <summary>Someone else has asked: time to rest, but the plan stands.</summary>
    ShowingRateUsWithoutModule = 3,
}

/// <param name="Result">Whether the player may be asked now.</param>
public sealed record RateUsResponse(RateUsConfig Config, bool Result);

/// <summary>What an older question, which this one replaces, has counted.</summary>
/// <param name="ActualImpressionIndex">How many of the planned questions were asked.</param>
/// <param name="LastShowSuccess">How many wins there were at the last one.</param>
/// <param name="TimeAfterShowingRate">When that was, as <see cref="DateTime.ToBinary"/> writes it.</param>
public sealed record RateUsMigrationData(
    int SuccessCounter, int ActualImpressionIndex, int LastShowSuccess, FailedCounter FailedCounter, long TimeAfterShowingRate, bool AlreadyRated);

/// <summary>
/// Decides when the player may be asked for a rating: after a planned number of wins, in a good moment, not soon after the last
/// time, and never again after a yes. What it counts outlives the run.
/// </summary>
public sealed partial class RateUsLogicController(
    IDataProvider dataProvider, IConfigController configController, INativeRateUsProvider nativeRateUsProvider, RateUsConfig defaultConfig)
{
    private const string SuccessKey = "rate_showing_count", ImpressionKey = "rate_actual_impression_index", LastShowKey = "rate_last_show_Index";
    private const string TimeKey = "rate_time", RatedKey = "rate_already_rated", FailedKey = "rate_actual_level_fail_array";

    /// <summary>The last question is kept as ticks of universal time, with the mark of a local date, as .NET writes those.</summary>
    private const long LocalTimeFlag = long.MinValue;

    private readonly List<RateFailedReason> _lastFailedReasons = [];
    private FailedCounter? _failedCounter;
    private RateUsResponse? _cachedResponse;

    /// <summary>Why the last moment that was looked at was no good one.</summary>
    public IReadOnlyList<RateFailedReason> LastFailedReasons => _lastFailedReasons;

    public int SuccessCounter
    {
        get => ReadSaved(SuccessKey, 1) - 1;
        private set => dataProvider.SetValue(SuccessKey, value + 1);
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

    /// <summary>How many wins there were at the last question.</summary>
    private int LastShowSuccess
    {
        get => ReadSaved(LastShowKey, 0);
        set => dataProvider.SetValue(LastShowKey, value);
    }

    /// <summary>
    /// Whether the player may be asked. The end of a match wants to know before the result is shown, so the answer stays the same
    /// until <see cref="ClearCachedResponse"/>.
    /// </summary>
    public RateUsResponse NeedShowRateUs()
    {
        var config = GetConfigFromNative();
        if (!CanUseCachedResponse(config)) _cachedResponse = new(config, CanShowRateUs(config) && ConditionsCheck(config) && ImpressionsCheck(config));
        return _cachedResponse;
    }

    public void ClearCachedResponse() => _cachedResponse = null;

    /// <summary>A yes can become a no meanwhile, but no other way round.</summary>
    [MemberNotNullWhen(true, nameof(_cachedResponse))]
    public bool CanUseCachedResponse(RateUsConfig config) => _cachedResponse is { } known && (!known.Result || CanShowRateUs(config));

    /// <summary>The platform's dialog needs the internet; our own window does not.</summary>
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
                if (!ImpressionsCheck(config)) return;
                if (ActualImpressionIndex < config.Impressions.Count) ActualImpressionIndex++;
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

    /// <summary>Goes on with what an older question has counted.</summary>
    public void MigrateFromCustomRate(RateUsMigrationData data)
    {
        (SuccessCounter, ActualImpressionIndex, LastShowSuccess, AlreadyRated) = (data.SuccessCounter, data.ActualImpressionIndex, data.LastShowSuccess, data.AlreadyRated);
        dataProvider.SetValue(TimeKey, data.TimeAfterShowingRate);
        if (data.FailedCounter.Array.Count == 0) return;
        _failedCounter = data.FailedCounter;
        SaveFailedCounter();
    }

    /// <summary>All conditions are looked at, because all reasons are reported.</summary>
    private bool ConditionsCheck(RateUsConfig config)
    {
        _lastFailedReasons.Clear();
        var failed = GetFailedCounter(config);
        Refuse(IsTooSoon(config.DaysAfterAnr, nativeRateUsProvider.GetLastAnrDateTime()), RateFailedReason.anr);
        Refuse(IsTooSoon(config.DaysAfterCrash, nativeRateUsProvider.GetLastCrashDateTime()), RateFailedReason.crash);
        Refuse(IsTooSoon(config.DaysAfterRate, TimeSinceLastRateShowing), RateFailedReason.days_after_rate);
        // Nobody likes a game that he has just lost, whatever the plan says.
        Refuse(failed.FailuresSinceLastWin() > 0 || (config.ActualLevelError >= 0 && failed.FailuresBeforeLastWin() > config.ActualLevelError), RateFailedReason.level_failed);
        Refuse(config.PrevLevelError >= 0 && failed.FailuresBeforeEarlierWins() > config.PrevLevelError, RateFailedReason.previous_level_failed);
        return _lastFailedReasons.Count == 0;

        void Refuse(bool refused, RateFailedReason reason)
        {
            if (refused) _lastFailedReasons.Add(reason);
        }
    }

    private bool ImpressionsCheck(RateUsConfig config) => ActualImpressionIndex < config.Impressions.Count
        ? SuccessCounter >= config.Impressions[ActualImpressionIndex]
        : SuccessCounter - LastShowSuccess >= config.Interval;

    private static bool IsTooSoon(int days, TimeSpan? since) => days >= 1 && since is { } passed && passed.TotalDays < days;

    /// <summary>A question that is still to come was asked under a wrong clock. It counts as long ago as it is far ahead, so that the rest ends.</summary>
    private TimeSpan? TimeSinceLastRateShowing =>
        ReadSaved(TimeKey, 0L) is not 0 and var shown ? TimeSpan.FromTicks(World.Current.Clock.Utc.Ticks - (shown & ~LocalTimeFlag)).Duration() : null;

    private void SaveLastRateShowingTime() => dataProvider.SetValue(TimeKey, World.Current.Clock.Utc.Ticks | LocalTimeFlag);

    private FailedCounter GetFailedCounter(RateUsConfig config)
    {
        _failedCounter ??= ReadSaved<FailedCounter?>(FailedKey, null) is { Array: not null } known ? known : new();
        if (_failedCounter.Resize(config.PrevLevelCounted + 2)) SaveFailedCounter();
        return _failedCounter;
    }

    /// <summary>The end of a match asks for these, and must not fail because one of them is damaged.</summary>
    private T ReadSaved<T>(string key, T usual)
    {
        try { return dataProvider.GetValue(key, usual); }
        catch (Exception problem)
        {
            World.Current.Log.Warn($"'{key}' is damaged and begins anew: {problem.Message}");
            return usual;
        }
    }

    private void SaveFailedCounter() => dataProvider.SetValue(FailedKey, _failedCounter);
}
