using System.Globalization;

namespace KivoChess.Core;

public delegate void FallbackDelegate(IFallbackData fallbackData);

/// <summary>
/// Describes why something failed, for callbacks and error windows. <c>ToString</c> returns one line of JSON.
/// </summary>
public interface IFallbackData
{
    int Code { get; }
}

public enum FallbackReason
{
    None = 0,
    Storage = 10001,
    Network = 10002,
    Exception = 10003,
    Message = 10004,
    Server = 10005,
}

/// <summary>
/// Describes a failure: there is not enough free storage. The required and the available space are in bytes.
/// </summary>
public sealed class StorageFallbackData : IFallbackData
{
    public int Code => (int)FallbackReason.Storage;
    public long RequiredStorageSpace { get; init; }
    public long AvailableSpace { get; init; }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $$"""{"Code": {{Code}},"Available":{{AvailableSpace}},"Required":{{RequiredStorageSpace}}}"""
        );
}

/// <summary>Describes a failure: there is no network, or it does not respond.</summary>
public sealed class NetworkFallbackData : IFallbackData
{
    public int Code => (int)FallbackReason.Network;

    public override string ToString() => $$"""{"Code": {{Code}}}""";
}

public sealed class ExceptionFallbackData(Exception? exception) : IFallbackData
{
    public ExceptionFallbackData()
        : this(null) { }

    public int Code => (int)FallbackReason.Exception;
    public Exception? Exception { get; init; } = exception;

    public override string ToString() => $$"""{"Code": {{Code}},"Message":"{{Exception?.Message}}"}""";
}

public sealed class MessageFallbackData(string? message) : IFallbackData
{
    public MessageFallbackData()
        : this(null) { }

    public int Code => (int)FallbackReason.Message;
    public string? Message { get; init; } = message;

    public override string ToString() => $$"""{"Code": {{Code}},"Message":"{{Message}}"}""";
}

/// <summary>Describes a failure: a server has refused a request.</summary>
public sealed class ServerFallbackData : IFallbackData
{
    public int Code => (int)FallbackReason.Server;
    public string? Url { get; init; }
    public int ServerCode { get; init; }
    public string? Message { get; init; }

    /// <summary>Duration of the request, in whole seconds.</summary>
    public int Time1s { get; init; }

    public override string ToString() =>
        string.Create(
            CultureInfo.InvariantCulture,
            $$"""{"Code": {{Code}},"Message":"{{Message}}","ServerCode":{{ServerCode}},"Url":"{{Url}}"}"""
        );
}
