using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Saves values of any type in the engine's text store, which the whole game shares. If a text cannot be read as its
/// type, an exception is thrown and the text stays saved.
/// </summary>
public sealed class PrefsDataProvider : IDataProvider
{
    private readonly IJsonProvider _jsonProvider;

    public PrefsDataProvider(IJsonProvider jsonProvider)
    {
        ArgumentNullException.ThrowIfNull(jsonProvider);
        _jsonProvider = jsonProvider;
    }

    private static TextStore Store => World.Current.TextStore;

    public static bool IsSimpleType(Type type) => ValueConverter.IsSimpleType(type);

    public void SetValue<T>(string key, T value) => Store.Set(key, ValueConverter.ToText(value, _jsonProvider));

    public T GetValue<T>(string key, T defaultValue) =>
        Store.Get(key) is { Length: > 0 } text ? ValueConverter.FromText<T>(text, _jsonProvider) : defaultValue;

    public void Delete<T>(string key) => Store.Delete(key);

    public bool HasKey<T>(string key) => Store.Has(key);

    /// <summary>Deletes all values of the game, including those that other classes have saved.</summary>
    public void DeleteAll() => Store.Clear();

    /// <summary>Starts saving all changes to disk, without waiting until they are written.</summary>
    public void ForceSave() => Store.Flush();
}
