using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>A request that can be tried several times.</summary>
internal sealed class ENetworkRequest(ulong id, ENetworkRequestType type, ENetworkRequestModel model)
{
    private const string KeepAlive = "keep-alive";

    private long _receivedBytes;
    private float _silentSeconds;

    public ulong Id => id;
    public ENetworkRequestModel Model => model;

    /// <summary>Number of tries that have been started.</summary>
    public byte AttemptNumber { get; private set; }
    public float LastAttemptSeconds { get; private set; }

    /// <summary>Remaining time for all tries together, or null if there is no limit.</summary>
    public float? SecondsLeft { get; set; } = model.TimeOutSeconds > 0 ? model.TimeOutSeconds : null;
    public bool HasTimedOut => SecondsLeft < 0;
    public bool IsSilent => model.MaxSilenceSeconds > 0 && _silentSeconds >= model.MaxSilenceSeconds;

    public WebCall Call { get; private set; } = null!;
    public IReceiver Receiver { get; private set; } = null!;

    public void StartAttempt()
    {
        AttemptNumber++;
        LastAttemptSeconds = 0;
        _silentSeconds = 0;
        _receivedBytes = 0;
        Receiver = model.DownloadHandlerProvider();
        Call = new(type == ENetworkRequestType.Get ? "GET" : "POST", model.Url, Body(), Receiver)
        {
            TimeoutSeconds = (int)MathF.Ceiling(model.TimeOutSeconds),
            DisposesReceiver = false,
        };
        foreach (var (key, value) in model.Headers ?? new Dictionary<string, string>())
            SetHeader(key, value);
        if (Call.GetRequestHeader("connection") is "" or KeepAlive)
        {
            Call.SetRequestHeader("connection", KeepAlive);
            Call.SetRequestHeader(KeepAlive, "timeout=600, max=1000");
        }
        Call.Send();
    }

    public void AddTime(float seconds)
    {
        SecondsLeft -= seconds;
        LastAttemptSeconds += seconds;
        _silentSeconds = Call.Received > _receivedBytes ? 0 : _silentSeconds + seconds;
        _receivedBytes = Call.Received;
    }

    /// <summary>Ends the current try, even if it has not finished.</summary>
    public void Release(bool keepReceiver)
    {
        Call.Dispose();
        if (model.DownloadHandler is null && !keepReceiver)
            Receiver.Dispose();
    }

    /// <summary>
    /// Returns the content to send. A POST without content gets a default, because servers expect one.
    /// </summary>
    private byte[]? Body() =>
        type == ENetworkRequestType.Get ? null
        : model.Data is { Length: > 0 } data ? data
        : "POST"u8.ToArray();

    private void SetHeader(string key, string? value)
    {
        if (string.IsNullOrEmpty(key) || value is null)
            return;
        try
        {
            Call.SetRequestHeader(key, value);
        }
        catch (ArgumentException problem)
        {
            World.Current.Log.Error(problem, model.Url);
        }
    }
}
