using System.Diagnostics.CodeAnalysis;
using KivoChess.Core;

namespace KivoChess.Native;

/// <summary>Named values that the maker can change without a new version.</summary>
public interface IConfigController : IEInitialize
{
    /// <summary>There are values, or newer ones.</summary>
    event Action? ConfigUpdated;

    T GetConfigValue<T>(string name, T defaultValue);
    bool TryGetValue<T>(string key, [MaybeNullWhen(false)] out T value);
    bool IsConfigLoaded();

    /// <summary>The whole configuration as it came; null when there is none.</summary>
    string? GetParamDictionaryJson();
}

/// <summary>Something was read before the native side had told it.</summary>
public sealed class KivoInitializationException : Exception
{
    public KivoInitializationException() { }
    public KivoInitializationException(string message) : base(message) { }
}
