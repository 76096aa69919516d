using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using KivoChess.Engine;
using Newtonsoft.Json;

namespace KivoChess.LiveOps;

/// <summary>How an event shows its levels: on a road, or as squares of pictures.</summary>
public enum LiveOpsEventType { map = 0, postcard = 1 }

/// <summary>One event as the service describes it.</summary>
public sealed class LiveOpsEventConfig : LiveOpsConfigEntry
{
    [JsonProperty("local_prefix")] public string? LocalPrefix;

    /// <summary>What reports call the event.</summary>
    [JsonProperty("analytics_id")] public string? AnalyticsId;

    /// <summary>Offered once, to new players.</summary>
    [JsonProperty("start_event")] public bool StartEvent;

    /// <summary>In seconds from its start.</summary>
    [JsonProperty("duration")] public int Duration;

    /// <summary>Who is new to the game gets the event only while this many seconds are left of it.</summary>
    [JsonProperty("duration_min")] public int DurationMin;

    /// <summary>A level shows its position before it is played.</summary>
    [JsonProperty("is_preview")] public bool IsPreview;

    /// <summary>Links for events without a theme lead here, and those for themed ones don't.</summary>
    [JsonProperty("is_universal")] public bool IsUniversal;

    [JsonProperty("conditions")] public Dictionary<string, string?>? Conditions;
    [JsonProperty("seasonal_type")] public LiveOpsEventType SeasonalType;
    [JsonProperty("custom_awards")] public LiveOpsCustomAwardMeta? CustomAwards;
    [JsonProperty("level_pack")] public LiveOpsConfigResource? LevelPack;
    [JsonProperty("resource_pack")] public LiveOpsConfigResource? ResourcePack;
    [JsonProperty("localization")] public LiveOpsConfigResource? Localization;

    /// <summary>Without one, the banner comes with the resources.</summary>
    [JsonProperty("banner_pack")] public LiveOpsConfigResource? BannerPack;

    private List<LiveOpsCondition>? _conditions;

    /// <param name="error">The first field that is wrong.</param>
    public bool IsValid([NotNullWhen(false)] out string? error)
    {
        error = Id == 0 ? "id"
            : Duration <= 0 || Duration < DurationMin ? "duration"
            : !Enum.IsDefined(SeasonalType) ? "seasonal_type"
            : string.IsNullOrEmpty(AnalyticsId) ? "analytics_id"
            : string.IsNullOrEmpty(LocalPrefix) ? "local_prefix"
            : ResourcePack is null ? "resource_pack"
            : Localization is null ? "localization"
            : LevelPack is null ? "level_pack"
            : CustomAwards is null ? "custom_awards"
            : null;
        if (error is not null) return false;
        Conditions ??= [];
        if (!IsValidStartDate()) error = StartDateKey;
        return error is null;
    }

    /// <summary>False only for a date that is there and cannot be read.</summary>
    public bool IsValidStartDate() => Conditions is null || !Conditions.TryGetValue(StartDateKey, out var text) || StartDates.TryRead(text, out _);

    /// <summary>In local time.</summary>
    public bool GetStartDate(out DateTime dateTime) => StartDates.Get(Conditions?.GetValueOrDefault(StartDateKey), out dateTime);

    /// <summary>In the order in which they were written. Read once.</summary>
    public List<LiveOpsCondition> GetConditions() => _conditions ??= [.. (Conditions ?? []).Select(pair => new LiveOpsCondition(pair.Key, pair.Value))];

    public LiveopsEventConditionsMeta GetConditionsMeta()
    {
        var meta = new LiveopsEventConditionsMeta();
        foreach (var condition in GetConditions()) meta.Apply(condition);
        return meta;
    }

    public List<PackId> GetPackIds()
    {
        List<PackId> packs = [];
        foreach (var (type, pack) in Packs)
            if (pack is not null) packs.Add(new(type, pack.Id));
        return packs;
    }

    /// <summary>In the order in which they are wanted: a banner can be shown before the levels are there.</summary>
    [JsonIgnore]
    public IEnumerable<(LiveOpsResourceType Type, LiveOpsConfigResource? Pack)> Packs =>
    [
        (LiveOpsResourceType.Banner, BannerPack), (LiveOpsResourceType.ResourcePack, ResourcePack),
        (LiveOpsResourceType.LevelsPack, LevelPack), (LiveOpsResourceType.Localization, Localization),
    ];

    /// <summary>An event that runs takes newer packs, and nothing else: its end and its awards stay as promised.</summary>
    public void Update(LiveOpsEventConfig? newVersion)
    {
        if (newVersion is null) return;
        UpdatedAt = newVersion.UpdatedAt;
        BannerPack = Newer(BannerPack, newVersion.BannerPack);
        ResourcePack = Newer(ResourcePack, newVersion.ResourcePack);
        LevelPack = Newer(LevelPack, newVersion.LevelPack);
        Localization = Newer(Localization, newVersion.Localization);

        static LiveOpsConfigResource? Newer(LiveOpsConfigResource? old, LiveOpsConfigResource? pack) => old?.UpdatedAt == pack?.UpdatedAt ? old : pack;
    }

    private const string StartDateKey = nameof(LiveOpsConditionType.start_date);
}

/// <summary>Start dates come as UTC; events live in the player's local time.</summary>
internal static class StartDates
{
    /// <summary>Who means "never" names the last day that there is. An event must have room for its end after that.</summary>
    private static readonly DateTime _maxDate = new(9000, 1, 1);

    public static bool TryRead(string? text, out DateTime local)
    {
        local = DateTime.MinValue;
        const DateTimeStyles toUtc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        if (!DateTime.TryParseExact(text, LiveOpsConstants.DateTimeServerFormat, CultureInfo.InvariantCulture, toUtc, out var date)
            && !DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal, out date)) return false;
        local = date > _maxDate ? _maxDate : date.Kind == DateTimeKind.Utc ? TimeZoneInfo.ConvertTimeFromUtc(date, World.Current.Clock.Zone) : date;
        return true;
    }

    public static bool Get(string? text, out DateTime local)
    {
        local = DateTime.MinValue;
        if (string.IsNullOrEmpty(text)) return false;
        if (TryRead(text, out local)) return true;
        World.Current.Log.Error($"{LiveOpsSettings.Tag} Can't parse start_date: {text}");
        return false;
    }
}
