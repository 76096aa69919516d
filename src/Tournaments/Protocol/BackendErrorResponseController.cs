using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>
/// Saves the last error, and decides when to retry a request. The delays increase, and after the third retry there are
/// no more.
/// </summary>
public sealed class BackendErrorResponseController(TimeStampController timeStampController)
{
    private const int MaxRetryCount = 3;
    private const int MaxErrorMessageLength = 256;

    /// <summary>Minimum and maximum minutes before each retry.</summary>
    private static readonly (int From, int To)[] _retryDelays = [(3, 5), (10, 15), (300, 359)];

    private int _currentRetry;

    /// <summary>Status code of the last failed request, 0 if there was no response, or -1 after a success.</summary>
    public int LastErrorCode { get; private set; } = -1;
    public string? LastErrorMessage { get; private set; }

    /// <param name="retry">Called if the request should be retried. The time for that is already set.</param>
    public void RegisterFail(string? text, IReadOnlyDictionary<string, string>? headers, Action retry)
    {
        if (
            headers?.GetValueOrDefault("responseCode") is not { } codeText
            || !int.TryParse(codeText, CultureInfo.InvariantCulture, out var code)
        )
        {
            retry();
            return;
        }
        SetLastErrorData(code, text);
        if (code is 0 or 502 or 504)
            TryDefaultRetry(retry);
        else if (!RequestHeadersBuilder.RetrieveLongHeader(headers, "X-Kivo-Update-Time", out var next))
        {
            _currentRetry = MaxRetryCount - 1;
            TryDefaultRetry(retry);
        }
        else if (code is >= 400 and <= 599)
        {
            _currentRetry = 0;
            timeStampController.UpdateNextUpdateTimeStamp(next);
            retry();
        }
    }

    public void RegisterSuccess()
    {
        _currentRetry = 0;
        SetLastErrorData(-1, null);
    }

    public void ResetRetries() => _currentRetry = 0;

    /// <summary>Saves the error, with only those letters of the message that a header can contain.</summary>
    public void SetLastErrorData(int code, string? message)
    {
        LastErrorCode = code;
        LastErrorMessage = message is null
            ? null
            : string.Concat(
                message
                    .Take(MaxErrorMessageLength)
                    .Where(static letter => char.IsAsciiLetterOrDigit(letter) || letter == ' ')
            );
    }

    private void TryDefaultRetry(Action retry)
    {
        if (_currentRetry == MaxRetryCount)
            return;
        var (from, to) = _retryDelays[_currentRetry++];
        timeStampController.UpdateNextUpdateTimeStamp(
            timeStampController.ServerTimeStamp + 60L * World.Current.Random.Next(from, to + 1)
        );
        retry();
    }
}
