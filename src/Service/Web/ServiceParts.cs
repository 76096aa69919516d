namespace KivoChess.Service;

/// <summary>What the features share.</summary>
internal sealed class ServiceParts : IDisposable
{
    private readonly Lazy<IReadOnlyList<WinningPosition>> _positions;

    public ServiceParts(WebServiceOptions options)
    {
        Time = options.Time;
        Store = new(options.Data, options.Problem);
        Packs = new(options.Shipped, Store, Time);
        Assets = Path.Combine(options.Shipped, "assets");
        _positions = new(() => WinningPosition.Read(options.Positions ?? Path.Combine(Assets, WinningPosition.File)));
    }

    public TimeProvider Time { get; }

    /// <summary>The folder of the game's assets.</summary>
    public string Assets { get; }
    public PlayerStore Store { get; }
    public OfferedPacks Packs { get; }
    public IReadOnlyList<WinningPosition> Positions => _positions.Value;

    public DateTime Utc => Time.GetUtcNow().UtcDateTime;

    /// <summary>The date where the player is.</summary>
    public DateOnly Today => DateOnly.FromDateTime(Time.GetLocalNow().DateTime);

    public void Dispose() => Store.Dispose();
}
