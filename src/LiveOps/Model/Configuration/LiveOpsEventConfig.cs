using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.LiveOps;

/// <summary>How an event shows its levels: on a map, or as squares of postcards.</summary>
public enum LiveOpsEventType
{
    map = 0,
    postcard = 1,
}

/// <summary>Description of an event by the service.</summary>
public sealed class LiveOpsEventConfig : LiveOpsConfigEntry
{
    [JsonProperty("local_prefix")]
    public string? LocalizationPrefix;

    /// <summary>Name of the event in reports.</summary>
    [JsonProperty("analytics_id")]
    public string? AnalyticsId;

    /// <summary>Whether the event is offered once, to new players.</summary>
    [JsonProperty("start_event")]
    public bool StartEvent;

    /// <summary>Time from the start to the end, in seconds.</summary>
    [JsonProperty("duration")]
    public int Duration;

    /// <summary>Time that must be left if a new player is to get the event, in seconds.</summary>
    [JsonProperty("duration_min")]
    public int MinSecondsLeft;

    /// <summary>Whether the player can see the position of a level before he plays it.</summary>
    [JsonProperty("is_preview")]
    public bool IsPreview;

    /// <summary>Whether the event has no theme. A link can ask for an event with or without one.</summary>
    [JsonProperty("is_universal")]
    public bool IsUniversal;

    [JsonProperty("conditions")]
    public Dictionary<string, string?>? Conditions;

    [JsonProperty("seasonal_type")]
    public LiveOpsEventType EventType;

    [JsonProperty("custom_awards")]
    public LiveOpsCustomAwardMeta? CustomAwards;

    [JsonProperty("level_pack")]
    public LiveOpsConfigResource? LevelPack;

    [JsonProperty("resource_pack")]
    public LiveOpsConfigResource? ResourcePack;

    [JsonProperty("localization")]
    public LiveOpsConfigResource? Localization;

    /// <summary>Pack with the banner. If it is null, the banner is part of the resource pack.</summary>
    [JsonProperty("banner_pack")]
    public LiveOpsConfigResource? BannerPack;

    private List<LiveOpsCondition>? _conditions;

    /// <param name="error">Name of the first invalid field.</param>
    public bool IsValid([NotNullWhen(false)] out string? error)
    {
        error =
            Id == 0 ? "id"
            : Duration <= 0 || Duration < MinSecondsLeft ? "duration"
            : !Enum.IsDefined(EventType) ? "seasonal_type"
            : string.IsNullOrEmpty(AnalyticsId) ? "analytics_id"
            : string.IsNullOrEmpty(LocalizationPrefix) ? "local_prefix"
            : ResourcePack is null ? "resource_pack"
            : Localization is null ? "localization"
            : LevelPack is null ? "level_pack"
            : CustomAwards is null ? "custom_awards"
            : null;
        if (error is not null)
            return false;
        Conditions ??= [];
        if (!IsValidStartDate())
            error = StartDateKey;
        return error is null;
    }

    /// <summary>Returns false only if there is a start date that cannot be read.</summary>
    public bool IsValidStartDate() =>
        Conditions is null || !Conditions.TryGetValue(StartDateKey, out var text) || StartDates.TryRead(text, out _);

    /// <summary>Returns the start date in local time.</summary>
    public bool GetStartDate(out DateTime dateTime) =>
        StartDates.Get(Conditions?.GetValueOrDefault(StartDateKey), out dateTime);

    /// <summary>Returns the conditions in the order of the configuration. They are read only once.</summary>
    public List<LiveOpsCondition> GetConditions() =>
        _conditions ??= [.. (Conditions ?? []).Select(pair => new LiveOpsCondition(pair.Key, pair.Value))];

    public LiveopsEventConditionsMeta GetConditionsMeta()
    {
        var meta = new LiveopsEventConditionsMeta();
        foreach (var condition in GetConditions())
            meta.Apply(condition);
        return meta;
    }

    public List<PackId> GetPackIds()
    {
        List<PackId> packs = [];
        foreach (var (type, pack) in Packs)
            if (pack is not null)
                packs.Add(new(type, pack.Id));
        return packs;
    }

    /// <summary>
    /// All packs in the order in which they are needed. The banner can be shown before the levels are loaded.
    /// </summary>
    [JsonIgnore]
    public IEnumerable<(LiveOpsResourceType Type, LiveOpsConfigResource? Pack)> Packs =>
        [
            (LiveOpsResourceType.Banner, BannerPack),
            (LiveOpsResourceType.ResourcePack, ResourcePack),
            (LiveOpsResourceType.LevelsPack, LevelPack),
            (LiveOpsResourceType.Localization, Localization),
        ];

    /// <summary>
    /// Takes over newer packs for a running event. Its end and its awards stay as they were announced.
    /// </summary>
    public void Update(LiveOpsEventConfig? newVersion)
    {
        if (newVersion is null)
            return;
        UpdatedAt = newVersion.UpdatedAt;
        BannerPack = Newer(BannerPack, newVersion.BannerPack);
        ResourcePack = Newer(ResourcePack, newVersion.ResourcePack);
        LevelPack = Newer(LevelPack, newVersion.LevelPack);
        Localization = Newer(Localization, newVersion.Localization);

        static LiveOpsConfigResource? Newer(LiveOpsConfigResource? old, LiveOpsConfigResource? pack) =>
            old?.UpdatedAt == pack?.UpdatedAt ? old : pack;
    }

    private const string StartDateKey = nameof(LiveOpsConditionType.start_date);
}

/// <summary>Converts start dates from UTC to the player's local time.</summary>
internal static class StartDates
{
    /// <summary>
    /// Latest start date. The service may use the last possible date for "never", but the event's end must still fit
    /// after it.
    /// </summary>
    private static readonly DateTime _maxDate = new(9000, 1, 1);

    public static bool TryRead(string? text, out DateTime local)
    {
        local = DateTime.MinValue;
        if (!TryParseUtc(text, out var date) && !TryParseAnyFormat(text, out date))
            return false;
        local =
            date > _maxDate ? _maxDate
            : date.Kind == DateTimeKind.Utc ? TimeZoneInfo.ConvertTimeFromUtc(date, World.Current.Clock.Zone)
            : date;
        return true;
    }

    private static bool TryParseUtc(string? text, out DateTime date) =>
        DateTime.TryParseExact(
            text,
            LiveOpsConstants.DateTimeServerFormat,
            CultureInfo.InvariantCulture,
            DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal,
            out date
        );

    /// <summary>A date without a time zone stays as it is, and counts as a local one.</summary>
    private static bool TryParseAnyFormat(string? text, out DateTime date) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out date);

    public static bool Get(string? text, out DateTime local)
    {
        local = DateTime.MinValue;
        if (string.IsNullOrEmpty(text))
            return false;
        if (TryRead(text, out local))
            return true;
        World.Current.Log.Error($"{LiveOpsSettings.Tag} Can't parse start_date: {text}");
        return false;
    }
}
