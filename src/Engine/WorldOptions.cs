namespace KivoChess.Engine;

/// <summary>What a run is given from outside, so that a test can own it.</summary>
public sealed record WorldOptions
{
    public DeviceProfile Profile { get; init; } = DeviceProfile.Phone;
    public WindowOptions Window { get; init; } = new("KivoChess");
    public Clock Clock { get; init; } = new();

    /// <summary>How stores and servers know the game.</summary>
    public string AppId { get; init; } = "com.kivolane.chess";

    /// <summary>All our projects have one version. Servers and settings files compare it as text.</summary>
    public string AppVersion { get; init; } = typeof(WorldOptions).Assembly.GetName().Version!.ToString(3);

    /// <summary>The folder for all that the game writes; null takes the system's usual place.</summary>
    public string? Home { get; init; }

    // Null asks the system, for each of these.
    public string? Language { get; init; }
    public bool? Dark { get; init; }

    /// <summary>Where the player lives, as "de-DE". An empty one is not known.</summary>
    public string? Region { get; init; }
    public Reachability? Reachability { get; init; }

    /// <summary>Where fonts are looked for whose letters the game's own lack.</summary>
    public IReadOnlyList<string>? FontFolders { get; init; }

    /// <summary>Null draws a new seed for every run.</summary>
    public int? Seed { get; init; }
}
