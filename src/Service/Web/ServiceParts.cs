/*
 * Builds the player store, the offered packs and the winning positions once from the options.
 * Packs receive the store and the clock, so both are assigned before them. Dispose releases only
 * the store.
 */
namespace KivoChess.Service;

/// <summary>Objects that the features share.</summary>
internal sealed class ServiceParts : IDisposable
{
    private readonly Lazy<IReadOnlyList<WinningPosition>> _positions;

    public ServiceParts(WebServiceOptions options)
    {
        Time = options.Time;
        Store = new(options.DataFolder, options.OnError);
        Packs = new(options.ProgramFolder, Store, Time);
        AssetsFolder = Path.Combine(options.ProgramFolder, "assets");
        // The file is read at the first access to Positions, not here. Lazy keeps the outcome, so
        // an exception from the read is thrown again at later accesses.
        _positions = new(() =>
            WinningPosition.ReadAll(options.PositionsFile ?? Path.Combine(AssetsFolder, WinningPosition.File))
        );
    }

    public TimeProvider Time { get; }

    /// <summary>Folder of the game's assets.</summary>
    public string AssetsFolder { get; }
    public PlayerStore Store { get; }
    public OfferedPacks Packs { get; }
    public IReadOnlyList<WinningPosition> Positions => _positions.Value;

    public DateTime UtcNow => Time.GetUtcNow().UtcDateTime;

    /// <summary>Date in the player's time zone.</summary>
    public DateOnly Today => DateOnly.FromDateTime(Time.GetLocalNow().DateTime);

    public void Dispose() => Store.Dispose();
}
