using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>
/// Saves settings, progress and everything else that the app keeps between runs. A text that cannot be read is logged
/// and moved to "key.damaged", and the default is returned, so that the game can continue.
/// </summary>
public sealed class SettingsStore(IDataProvider texts) : IDataProvider
{
    public SettingsStore()
        : this(new PrefsDataProvider(new GeneralJsonProvider())) { }

    public void SetValue<T>(string key, T value) => texts.SetValue(key, value);

    /// <summary>Returns the saved value, or the default if there is none or if it is null.</summary>
    public T GetValue<T>(string key, T defaultValue)
    {
        try
        {
            return texts.GetValue(key, defaultValue) ?? defaultValue;
        }
        catch (Exception damage)
        {
            World.Current.Log.Error(
                $"The setting '{key}' cannot be read as {typeof(T).Name} and is reset. "
                    + $"Its text is kept as '{key}.damaged': {damage.Message}"
            );
            texts.SetValue(key + ".damaged", texts.GetValue(key, ""));
            texts.Delete<T>(key);
            return defaultValue;
        }
    }

    public void Delete<T>(string key) => texts.Delete<T>(key);

    public bool HasKey<T>(string key) => texts.HasKey<T>(key);

    /// <summary>Deletes all values of the game, including those that other classes have saved.</summary>
    public void DeleteAll() => texts.DeleteAll();

    public void ForceSave() => texts.ForceSave();
}
