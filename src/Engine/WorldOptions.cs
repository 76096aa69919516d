namespace KivoChess.Engine;

/// <summary>What a run is given from outside, so that a test can own it.</summary>
public sealed record WorldOptions
{
    /// <summary>Null draws a new seed for every run.</summary>
    public int? Seed { get; init; }
}
