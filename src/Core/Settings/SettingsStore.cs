using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// The one store for what the app and its features remember between runs: settings, progress, lists of what was shown. Any type will do.
/// A text that no longer fits its type never keeps the game from running: it is logged and kept under "key.damaged", and the default is answered.
/// </summary>
public sealed class SettingsStore(IDataProvider texts) : IDataProvider
{
    public SettingsStore() : this(new PrefsDataProvider(new GeneralJsonProvider())) { }

    public void SetValue<T>(string key, T value) => texts.SetValue(key, value);

    /// <summary>A record that was stored as nothing counts as missing too.</summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        try { return texts.GetValue(key, defaultValue) ?? defaultValue; }
        catch (Exception damage)
        {
            World.Current.Log.Error($"The setting '{key}' is no {typeof(T).Name} and is kept as '{key}.damaged': {damage.Message}");
            texts.SetValue(key + ".damaged", texts.GetValue(key, ""));
            texts.Delete<T>(key);
            return defaultValue;
        }
    }

    public void Delete<T>(string key) => texts.Delete<T>(key);
    public bool HasKey<T>(string key) => texts.HasKey<T>(key);

    /// <summary>Of the whole game, whoever stored it.</summary>
    public void DeleteAll() => texts.DeleteAll();

    public void ForceSave() => texts.ForceSave();
}
