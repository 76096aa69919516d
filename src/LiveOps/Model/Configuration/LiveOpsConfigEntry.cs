using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace KivoChess.LiveOps;

/// <summary>Anything in the configuration that has versions of its own.</summary>
public class LiveOpsConfigEntry
{
    [JsonProperty("id")] public int Id;

    /// <summary>The version: compared as text, and the same text is the same version.</summary>
    [JsonProperty("updated_at")] public string? UpdatedAt;

    /// <summary>Something came that could not be read.</summary>
    [JsonIgnore] public bool IsDamaged { get; private set; }

    /// <summary>A value that cannot be read counts as not said: all other events are still good.</summary>
    [OnError] internal void SkipUnreadableValue(StreamingContext context, ErrorContext error) => IsDamaged = error.Handled = true;
}

/// <summary>A pack to download.</summary>
public sealed class LiveOpsConfigResource : LiveOpsConfigEntry
{
    /// <summary>Its path below a mirror.</summary>
    [JsonProperty("url")] public string? Url;

    /// <summary>In bytes.</summary>
    [JsonProperty("size")] public int Size;
}

/// <summary>The awards that an event can hand out.</summary>
public sealed class LiveOpsCustomAwardMeta : LiveOpsConfigEntry
{
    [JsonProperty("awards")] public LiveOpsCustomAwardItemMeta[] Awards = [];
}

public sealed class LiveOpsCustomAwardItemMeta
{
    /// <summary>The award's id among all awards of the game.</summary>
    [JsonProperty("external_id")] public uint ExternalId;

    /// <summary>What the event's levels call it.</summary>
    [JsonProperty("value")] public int Value;
}
