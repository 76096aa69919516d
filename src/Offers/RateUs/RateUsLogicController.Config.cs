using System.Globalization;

namespace KivoChess.Offers;

/// <summary>What the maker can change without a new version.</summary>
public sealed partial class RateUsLogicController
{
    /// <summary>More would be a mistake, and the counter would grow with it.</summary>
    private const int MaxLevelsCounted = 100;

    /// <summary>The remote values, each with the app's own as default.</summary>
    public RateUsConfig GetConfigFromNative() => new()
    {
        IsEnabled = GetRemoteValue("rate_us_enabled", 1) > 0,
        Impressions = GetArrayFromString(GetRemoteValue("rate_us_impression", ""), defaultConfig.Impressions),
        Interval = GetRemoteValue("rate_us_interval", defaultConfig.Interval),
        PrevLevelCounted = Math.Clamp(GetRemoteValue("rate_us_prev_level_counted", defaultConfig.PrevLevelCounted), 0, MaxLevelsCounted),
        ActualLevelError = GetRemoteValue("rate_us_actual_level_error", defaultConfig.ActualLevelError),
        PrevLevelError = GetRemoteValue("rate_us_prev_level_error", defaultConfig.PrevLevelError),
        DaysAfterRate = GetRemoteValue("rate_us_days_after_rate", defaultConfig.DaysAfterRate),
        DaysAfterCrash = GetRemoteValue("rate_us_days_after_crash", defaultConfig.DaysAfterCrash),
        DaysAfterAnr = GetRemoteValue("rate_us_days_after_anr", defaultConfig.DaysAfterAnr),
        CustomUiForAndroid = GetRemoteValue("rate_us_custom_ui", defaultConfig.CustomUiForAndroid),
    };

    /// <summary>Numbers with commas between them, in rising order. One that is none makes the default count.</summary>
    public static IReadOnlyList<int> GetArrayFromString(string? input, IReadOnlyList<int> defaultArray)
    {
        List<int> numbers = [];
        foreach (var piece in string.IsNullOrEmpty(input) ? [] : input.Split(','))
        {
            if (!int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) return [.. defaultArray.Order()];
            numbers.Add(number);
        }
        return [.. (numbers.Count > 0 ? numbers : defaultArray).Order()];
    }

    /// <summary>A service that is not ready must not keep a match from its end.</summary>
    private T GetRemoteValue<T>(string key, T usual) => configController.IsInitialized ? configController.GetConfigValue(key, usual) : usual;
}
