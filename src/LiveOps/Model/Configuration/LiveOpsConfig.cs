using Newtonsoft.Json;

namespace KivoChess.LiveOps;

/// <summary>All events that the service offers to this player.</summary>
public sealed class LiveOpsConfig
{
    /// <summary>
    /// The events, without null entries. Null entries would be saved too, and cause an error at every start.
    /// </summary>
    [JsonProperty("content", ObjectCreationHandling = ObjectCreationHandling.Replace)]
    public LiveOpsEventConfig[]? Content
    {
        get;
        set => field = value?.OfType<LiveOpsEventConfig>().ToArray();
    } = [];

    public LiveOpsEventConfig? Find(int eventId) =>
        Content is null ? null : Array.Find(Content, config => config.Id == eventId);

    /// <summary>
    /// Returns whether both configurations contain the same events in the same versions, in any order.
    /// </summary>
    public static bool Equals(LiveOpsConfig? config1, LiveOpsConfig? config2)
    {
        if (config1?.Content is not { } first)
            return config2?.Content is null;
        if (config2?.Content is not { } second || first.Length != second.Length)
            return false;
        return Array.TrueForAll(first, one =>
            Array.Find(second, other => other.Id == one.Id) is { } twin
            && Equals(one, twin)
            && Equals(one.BannerPack, twin.BannerPack)
            && Equals(one.ResourcePack, twin.ResourcePack)
            && Equals(one.Localization, twin.Localization)
            && Equals(one.LevelPack, twin.LevelPack)
        );
    }

    /// <summary>Returns whether both entries are missing or have the same version.</summary>
    public static bool Equals(LiveOpsConfigEntry? entry1, LiveOpsConfigEntry? entry2) =>
        entry1 is null ? entry2 is null : entry2 is not null && entry1.UpdatedAt == entry2.UpdatedAt;
}
