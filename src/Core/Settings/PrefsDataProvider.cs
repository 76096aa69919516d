using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Typed values in the engine's store of small texts, which the whole game shares: plain ones as invariant text,
/// all others as JSON. A text that no longer fits its type is an error for the caller, and stays stored.
/// </summary>
public sealed class PrefsDataProvider : IDataProvider
{
    private readonly IJsonProvider _jsonProvider;

    public PrefsDataProvider(IJsonProvider jsonProvider)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        _jsonProvider = jsonProvider;
    }

    private static TextStore Store => World.Current.Store;

    public static bool IsSimpleType(Type type) => ValueText.IsSimpleType(type);

    public void SetValue<T>(string key, T value) => Store.Set(key, ValueText.From(value, _jsonProvider));

    public T GetValue<T>(string key, T defaultValue) =>
        Store.Get(key) is { Length: > 0 } text ? ValueText.To<T>(text, _jsonProvider) : defaultValue;

    public void Delete<T>(string key) => Store.Delete(key);
    public bool HasKey<T>(string key) => Store.Has(key);

    /// <summary>Of the whole game, not only what came through here.</summary>
    public void DeleteAll() => Store.Clear();

    /// <summary>The disk gets it with all that changes in this frame. Nobody waits for that.</summary>
    public void ForceSave() => Store.Flush();
}
