using System.Runtime.Serialization;
using Newtonsoft.Json;
using Newtonsoft.Json.Serialization;

namespace KivoChess.LiveOps;

/// <summary>Base class for everything in the configuration that has its own version.</summary>
public class LiveOpsConfigEntry
{
    [JsonProperty("id")]
    public int Id;

    /// <summary>The version. Two versions are the same only if their texts are.</summary>
    [JsonProperty("updated_at")]
    public string? UpdatedAt;

    /// <summary>Whether a value could not be read.</summary>
    [JsonIgnore]
    public bool IsDamaged { get; private set; }

    /// <summary>Skips a value that cannot be read, so that all other events stay usable.</summary>
    [OnError]
    internal void SkipUnreadableValue(StreamingContext context, ErrorContext error) => IsDamaged = error.Handled = true;
}

/// <summary>A pack to download.</summary>
public sealed class LiveOpsConfigResource : LiveOpsConfigEntry
{
    /// <summary>Path of the pack on each mirror.</summary>
    [JsonProperty("url")]
    public string? Url;

    /// <summary>In bytes.</summary>
    [JsonProperty("size")]
    public int Size;
}

/// <summary>The awards that an event can grant.</summary>
public sealed class LiveOpsCustomAwardMeta : LiveOpsConfigEntry
{
    [JsonProperty("awards")]
    public LiveOpsCustomAwardItemMeta[] Awards = [];
}

public sealed class LiveOpsCustomAwardItemMeta
{
    /// <summary>Id of the award among all awards of the game.</summary>
    [JsonProperty("external_id")]
    public uint ExternalId;

    /// <summary>Number by which the event's levels refer to the award.</summary>
    [JsonProperty("value")]
    public int Value;
}
