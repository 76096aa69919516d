namespace KivoChess.Engine;

/// <summary>
/// Options for a run. Tests use them to control everything that would otherwise come from the machine.
/// </summary>
public sealed record WorldOptions
{
    public DeviceProfile Profile { get; init; } = DeviceProfile.Phone;
    public WindowOptions Window { get; init; } = new("KivoChess");
    public Clock Clock { get; init; } = new();

    /// <summary>Id of the game for stores and servers.</summary>
    public string AppId { get; init; } = "com.kivolane.chess";

    /// <summary>Version of the game, which all projects share. Servers and settings files compare it as text.</summary>
    public string AppVersion { get; init; } = typeof(WorldOptions).Assembly.GetName().Version!.ToString(3);

    /// <summary>Folder for everything that the game writes. Null uses the system's usual folder.</summary>
    public string? Home { get; init; }

    // For each of these options, null uses the system's value.
    public string? Language { get; init; }
    public bool? Dark { get; init; }

    /// <summary>The player's region, such as "de-DE". Empty means unknown.</summary>
    public string? Region { get; init; }
    public Reachability? Reachability { get; init; }

    /// <summary>
    /// Folders with fonts for characters that the game's own fonts lack. Null uses the system's folders.
    /// </summary>
    public IReadOnlyList<string>? FontFolders { get; init; }

    /// <summary>Seed for random numbers. Null uses another one in each run.</summary>
    public int? Seed { get; init; }
}
