namespace KivoChess.Service;

/// <summary>Settings for a run of the service.</summary>
public sealed record WebServiceOptions
{
    /// <summary>Folder for the data of players. It is created when there is something to save.</summary>
    public required string DataFolder { get; init; }

    /// <summary>0 chooses a free port.</summary>
    public int Port { get; init; }

    /// <summary>Folder with the files that were shipped with the program. It is only read.</summary>
    public string ProgramFolder { get; init; } = AppContext.BaseDirectory;

    /// <summary>File with positions to use in place of the shipped ones.</summary>
    public string? PositionsFile { get; init; }

    /// <summary>
    /// The service's clock. The daily challenge uses its local date, events and tournaments use its UTC time.
    /// </summary>
    public TimeProvider Time { get; init; } = TimeProvider.System;

    /// <summary>
    /// Called after each error of the service itself, from any thread. Errors in a request are reported only to the
    /// client.
    /// </summary>
    public Action<Exception> OnError { get; init; } = static _ => { };
}
