namespace KivoChess.Engine;

/// <summary>
/// State of a web request at one moment. The worker thread creates a new object for each change, and the main thread
/// uses the latest.
/// </summary>
internal sealed record WebRequestState
{
    public static readonly WebRequestState None = new();

    public int Status { get; init; }
    public IReadOnlyDictionary<string, string> Headers { get; init; } = new Dictionary<string, string>();
    public float SendProgress { get; init; }
    public float Progress { get; init; }
    public long Received { get; init; }
    public bool Done { get; init; }
    public string? Failure { get; init; }
    public string Reason { get; init; } = "";
}
