using System.Globalization;

namespace KivoChess.Offers;

/// <summary>This part reads the settings that can be changed without a new version.</summary>
public sealed partial class RateUsLogicController
{
    /// <summary>Limit for the remote value, because a mistake there would make the saved counter too long.</summary>
    private const int MaxLevelsCounted = 100;

    /// <summary>Returns the remote settings, with the app's own settings as defaults.</summary>
    public RateUsConfig GetConfigFromNative() =>
        new()
        {
            IsEnabled = GetRemoteValue("rate_us_enabled", 1) > 0,
            Impressions = GetArrayFromString(GetRemoteValue("rate_us_impression", ""), defaultConfig.Impressions),
            Interval = GetRemoteValue("rate_us_interval", defaultConfig.Interval),
            PrevLevelCounted = Math.Clamp(
                GetRemoteValue("rate_us_prev_level_counted", defaultConfig.PrevLevelCounted),
                0,
                MaxLevelsCounted
            ),
            ActualLevelError = GetRemoteValue("rate_us_actual_level_error", defaultConfig.ActualLevelError),
            PrevLevelError = GetRemoteValue("rate_us_prev_level_error", defaultConfig.PrevLevelError),
            DaysAfterRate = GetRemoteValue("rate_us_days_after_rate", defaultConfig.DaysAfterRate),
            DaysAfterCrash = GetRemoteValue("rate_us_days_after_crash", defaultConfig.DaysAfterCrash),
            DaysAfterAnr = GetRemoteValue("rate_us_days_after_anr", defaultConfig.DaysAfterAnr),
            CustomUiForAndroid = GetRemoteValue("rate_us_custom_ui", defaultConfig.CustomUiForAndroid),
        };

    /// <summary>
    /// Reads numbers that are separated by commas, and sorts them. Returns the default if one of them is not a number.
    /// </summary>
    public static IReadOnlyList<int> GetArrayFromString(string? input, IReadOnlyList<int> defaultArray)
    {
        List<int> numbers = [];
        foreach (var piece in string.IsNullOrEmpty(input) ? [] : input.Split(','))
        {
            if (!int.TryParse(piece, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
                return [.. defaultArray.Order()];
            numbers.Add(number);
        }
        return [.. (numbers.Count > 0 ? numbers : defaultArray).Order()];
    }

    /// <summary>
    /// Returns a remote value, or the default while the service is not ready, because the end of a match cannot wait
    /// for it.
    /// </summary>
    private T GetRemoteValue<T>(string key, T usual) =>
        configController.IsInitialized ? configController.GetConfigValue(key, usual) : usual;
}
