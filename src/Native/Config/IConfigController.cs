using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;

namespace KivoChess.Native;

/// <summary>Remote configuration: named values that can be changed without a new release.</summary>
public interface IConfigController : IEInitialize
{
    /// <summary>Raised when the values are available, and after each update.</summary>
    event Action? ConfigUpdated;

    T GetConfigValue<T>(string name, T defaultValue);
    bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value);
    bool IsConfigLoaded();

    /// <summary>Returns the whole configuration as it was received, or null if there is none.</summary>
    string? GetParamDictionaryJson();
}

/// <summary>Thrown if a value is read before the native side has sent it.</summary>
public sealed class KivoInitializationException : Exception
{
    public KivoInitializationException() { }

    public KivoInitializationException(string message)
        : base(message) { }
}
