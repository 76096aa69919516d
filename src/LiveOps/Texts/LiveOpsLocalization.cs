using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

/// <summary>
/// Provides the texts of the current event. They come from its packs, the banner's texts first. If a text is missing,
/// the game's own is used. Texts that are shown every second are cached.
/// </summary>
public static class LiveOpsLocalization
{
    private sealed class SharedState
    {
        public readonly Dictionary<LiveOpsLKeys, string> Cache = [];
        public Action? LanguageChanged;
        public bool IsInitialized;
    }

    // Arabic units and suffixes are prepared for display one by one, because they are combined with numbers here.
    private static readonly LiveOpsLKeys[] _unitKeys =
    [
        LiveOpsLKeys.liveops_active_timer_d,
        LiveOpsLKeys.liveops_active_timer_h,
        LiveOpsLKeys.liveops_active_timer_m,
        LiveOpsLKeys.liveops_active_timer_s,
    ];
    private static readonly LiveOpsLKeys[] _suffixKeys =
    [
        LiveOpsLKeys.liveops_counter_k,
        LiveOpsLKeys.liveops_counter_m,
    ];
    private static readonly LiveOpsLKeys[] _formatKeys =
    [
        LiveOpsLKeys.liveops_counter_mask,
        LiveOpsLKeys.liveops_map_stage_mask,
    ];

    private static SharedState State => World.Current.Shared<SharedState>();

    /// <summary>Raised when the language or the event's own texts have changed.</summary>
    public static event Action? LanguageChanged
    {
        add => State.LanguageChanged += value;
        remove => State.LanguageChanged -= value;
    }

    public static LocalizationControllerBase Localization =>
        LocalizationControllerBase.Instance ?? throw new InvalidOperationException("The texts are not loaded yet");
    public static bool IsArabic => Localization.IsArabic();

    public static void Initialize()
    {
        if (!State.IsInitialized)
            Localization.OnLanguageChange += UpdateTranslationsWithCheck;
        State.IsInitialized = true;
        UpdateTranslationsWithCheck();
    }

    public static void UpdateTranslationsWithCheck()
    {
        if (Localization.HasProvider(LiveOpsConstants.LocalizationKey))
            UpdateTranslationsEvent();
        NotifyLanguageChanged();
    }

    public static void AddBannerLocalization(LocalizationTextFiles? localizationFiles) =>
        AddProvider(localizationFiles, LiveOpsConstants.LocalizationBanner, UpdateTranslationsBanner);

    public static void AddEventLocalization(LocalizationTextFiles? localizationFiles)
    {
        RemoveBannerLocalizationIfExists();
        AddProvider(localizationFiles, LiveOpsConstants.LocalizationFull, UpdateTranslationsEvent);
    }

    public static void RemoveBannerLocalizationIfExists() =>
        Localization.TryRemoveProvider(LiveOpsConstants.LocalizationKey, LiveOpsConstants.LocalizationBanner);

    public static void RemoveEventLocalizationIfExists() =>
        Localization.TryRemoveProvider(LiveOpsConstants.LocalizationKey, LiveOpsConstants.LocalizationFull);

    public static void UpdateTranslationsBanner() => CacheTranslations(_unitKeys, withFix: true);

    public static void UpdateTranslationsEvent()
    {
        UpdateTranslationsBanner();
        CacheTranslations(_suffixKeys, withFix: true);
        CacheTranslations(_formatKeys, withFix: false);
    }

    public static string GetTranslation(LiveOpsLKeys key) =>
        Localization.GetValueByKey(key, LiveOpsConstants.LocalizationKey, useMainAsFallback: true);

    /// <summary>Returns a text that is prepared for display in a label.</summary>
    public static string GetTranslationWithFix(LiveOpsLKeys key) => FixIfArabic(GetTranslation(key));

    public static string GetEventTitle(bool withFix) =>
        withFix ? GetTranslationWithFix(LiveOpsLKeys.liveops_title) : GetTranslation(LiveOpsLKeys.liveops_title);

    public static void SetCurrentLanguage(string langCode) => Localization.SetLanguage(langCode);

    public static List<string> GetCurrentLanguageAsList() => [Localization.GetActual()];

    public static List<string> GetLanguageCodes() => Localization.GetLanguagesListUnique();

    public static string FixArabic(string value) =>
        ArabicSupport.Fix(value, showTashkeel: false, Localization.UseHindu);

    /// <summary>Returns a time in its two largest units, such as "2d 05h". Empty if the time is over.</summary>
    public static string FormatTimer(TimeSpan dt)
    {
        if (dt < TimeSpan.Zero)
            return "";
        var (large, unit, small, smallUnit) =
            dt.TotalMinutes >= 1440
                ? (
                    (int)dt.TotalDays,
                    LiveOpsLKeys.liveops_active_timer_d,
                    dt.Hours,
                    LiveOpsLKeys.liveops_active_timer_h
                )
            : dt.TotalMinutes >= 60
                ? (dt.Hours, LiveOpsLKeys.liveops_active_timer_h, dt.Minutes, LiveOpsLKeys.liveops_active_timer_m)
            : (dt.Minutes, LiveOpsLKeys.liveops_active_timer_m, dt.Seconds, LiveOpsLKeys.liveops_active_timer_s);
        var (first, second) = (FormatInteger(large, "0"), FormatInteger(small, "00"));
        // Labels draw from left to right, so the part that is read first in Arabic comes last.
        return IsArabic
            ? $"{GetCached(smallUnit)}{second} {GetCached(unit)}{first}"
            : $"{first}{GetCached(unit)} {second}{GetCached(smallUnit)}";
    }

    public static string FormatMapStageLocker(int next, int from) =>
        FillMask(GetCached(LiveOpsLKeys.liveops_map_stage_mask) is { Length: > 0 } mask ? mask : "{0}/{1}", next, from);

    /// <summary>Returns a number as a text. Large ones are shortened, for example to "+1.5K".</summary>
    public static string FormatCounterWithFix(bool withPlus, int value)
    {
        var (whole, part, _, suffix) = GetCounterValuesFormatted(value);
        var number = part == 0 ? FormatInteger(whole, "0") : FormatNumber(whole, part);
        var mask = GetCached(LiveOpsLKeys.liveops_counter_mask) is { Length: > 0 } known ? known : "{0}{1}{2}";
        return FillMask(mask, withPlus ? "+" : "", number, suffix ?? "");
    }

    /// <returns>The whole part, one decimal digit, whether the number was shortened, and the suffix for that.</returns>
    public static (int Whole, int Part, bool IsShort, string? Suffix) GetCounterValuesFormatted(int value) =>
        value < 1_000 ? (value, 0, false, null)
        : value < 1_000_000 ? (value / 1_000, value % 1_000 / 100, true, GetCached(LiveOpsLKeys.liveops_counter_k))
        : (value / 1_000_000, value % 1_000_000 / 100_000, true, GetCached(LiveOpsLKeys.liveops_counter_m));

    public static string FormatNumber(int first, int second) =>
        $"{FormatInteger(first, "0")}{Localization.Provider.GetSeparator(SeparatorType.NumberDecimalSeparator) ?? "."}{FormatInteger(second, "0")}";

    private static void AddProvider(LocalizationTextFiles? files, string name, Action refresh)
    {
        if (files is not null)
        {
            var provider = new AdditionalLocalizationTextFileProvider(
                LiveOpsConstants.LocalizationKey,
                name,
                files,
                priority: 0
            );
            provider.Initialize(Localization.GetActual());
            Localization.TryAddAdditionalProvider(provider);
        }
        refresh();
        NotifyLanguageChanged();
    }

    private static void CacheTranslations(LiveOpsLKeys[] keys, bool withFix)
    {
        foreach (var key in keys)
            State.Cache[key] = withFix ? GetTranslationWithFix(key) : GetTranslation(key);
    }

    private static string GetCached(LiveOpsLKeys key) => State.Cache.GetValueOrDefault(key, "");

    private static string FixIfArabic(string text) => IsArabic ? FixArabic(text) : text;

    private static string FormatInteger(int value, string format)
    {
        var text = value.ToString(format, CultureInfo.InvariantCulture);
        return IsArabic && Localization.UseHindu ? FixArabic(text) : text;
    }

    /// <summary>
    /// Inserts values into a text with placeholders. If this text is invalid, returns only the values.
    /// </summary>
    private static string FillMask(string mask, params object[] values)
    {
        try
        {
            return string.Format(CultureInfo.InvariantCulture, mask, values);
        }
        catch (FormatException)
        {
            return string.Concat(values);
        }
    }

    private static void NotifyLanguageChanged() =>
        World.Current.Log.Notify(State.LanguageChanged, static listener => listener());
}
