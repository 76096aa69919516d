/*
 * Checks request headers one at a time and builds the set that may be sent. The key is tested
 * first, and the value only if the key passed, so each header reports at most one reason. The
 * internal part walks through a whole dictionary, logs each failure through World.Current, and
 * then either skips the bad header or stops. The only state is two fixed character sets.
 */
using System.Buffers;
using KivoChess.Engine;

namespace KivoChess.Content;

public enum HeaderErrorType
{
    None = 0,
    NullKey = 1,
    NullValue = 2,
    EmptyKey = 3,
    IncorrectSymbolsKey = 4,
    IncorrectSymbolsValue = 5,
}

/// <summary>Checks whether all servers and proxies accept a header unchanged.</summary>
public static class HeaderValidator
{
    private const string LettersAndDigits = "0123456789ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";

    private static readonly SearchValues<char> _keySymbols = SearchValues.Create("!#$%&'*+-.^_`|~" + LettersAndDigits);

    /// <summary>
    /// Characters that the value of a header may contain: all printable ones, except double quotes, parentheses and the
    /// backslash, which have a special meaning.
    /// </summary>
    private static readonly SearchValues<char> _valueSymbols = SearchValues.Create(
        " !#$%&'*+,-./:;<=>?@[]^_`{|}~" + LettersAndDigits
    );

    /// <summary>
    /// The &amp;&amp; stops at a bad key, so null for both gives NullKey; checking the value as
    /// well would overwrite that error.
    /// </summary>
    public static bool ValidateHeaderKeyValue(string? key, string? value, ref HeaderErrorType error) =>
        ValidateHeaderKey(key, ref error) && ValidateHeaderValue(value, ref error);

    /// <summary>
    /// The blank test has to precede the symbol test, because an empty key contains no forbidden
    /// character and would pass it. "X:Y" gives IncorrectSymbolsKey because of the colon.
    /// </summary>
    public static bool ValidateHeaderKey(string? key, ref HeaderErrorType error) =>
        (
            error = key switch
            {
                null => HeaderErrorType.NullKey,
                _ when string.IsNullOrWhiteSpace(key) => HeaderErrorType.EmptyKey,
                _ when key.AsSpan().ContainsAnyExcept(_keySymbols) => HeaderErrorType.IncorrectSymbolsKey,
                _ => HeaderErrorType.None,
            }
        ) == HeaderErrorType.None;

    /// <summary>
    /// An empty value passes, as it contains nothing to reject. Tabs, line breaks and characters
    /// outside ASCII give IncorrectSymbolsValue.
    /// </summary>
    public static bool ValidateHeaderValue(string? value, ref HeaderErrorType error) =>
        (
            error = value switch
            {
                null => HeaderErrorType.NullValue,
                _ when value.AsSpan().ContainsAnyExcept(_valueSymbols) => HeaderErrorType.IncorrectSymbolsValue,
                _ => HeaderErrorType.None,
            }
        ) == HeaderErrorType.None;
}

internal static class HeaderValidatorInternal
{
    /// <summary>Removes and logs invalid headers.</summary>
    /// <param name="abortOnError">Whether to stop and return false at the first invalid header.</param>
    public static bool ValidateHeadersWithAnalytics(
        IReadOnlyDictionary<string, string>? headers,
        string url,
        bool abortOnError,
        ref IReadOnlyDictionary<string, string>? validHeaders
    )
    {
        // Null or empty input is handed back as the same instance. Otherwise a new dictionary
        // replaces it, so the caller's headers stay unchanged.
        validHeaders = headers;
        if (headers is null or { Count: 0 })
            return true;
        var valid = new Dictionary<string, string>(headers.Count);
        validHeaders = valid;
        foreach (var (key, value) in headers)
        {
            var error = HeaderErrorType.None;
            if (HeaderValidator.ValidateHeaderKeyValue(key, value, ref error))
            {
                valid[key] = value;
                continue;
            }
            World.Current.Log.Error(
                new ArgumentException($"Invalid header. key: '{key}', value: '{value}', error: {error}, url: '{url}'")
            );
            // After an abort, validHeaders holds the headers accepted before the bad one. Without
            // it the loop goes on, and the result is true even if headers were dropped.
            if (abortOnError)
                return false;
        }
        return true;
    }
}
