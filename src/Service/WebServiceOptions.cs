namespace KivoChess.Service;

/// <summary>What a run of the service is given from outside.</summary>
public sealed record WebServiceOptions
{
    /// <summary>The folder for what players did. Made when there is something to keep.</summary>
    public required string DataFolder { get; init; }

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>What came with the program; read only.</summary>
    public string ProgramFolder { get; init; } = AppContext.BaseDirectory;

    /// <summary>A list of positions to deal in place of the shipped one.</summary>
    public string? PositionsFile { get; init; }

    /// <summary>Days and months follow its local date, events and tournaments its UTC.</summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>Hears of everything that went wrong here; what a client did wrong is told to the client alone. Called from any thread.</summary>
    public Action<Exception> OnError { get; init; } = static _ => { };
}
