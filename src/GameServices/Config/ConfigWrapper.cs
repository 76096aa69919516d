using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>Reads a value from the configuration. If it is invalid, the default value is returned.</summary>
public sealed class ConfigWrapper(IConfigController configController)
{
    public T GetValue<T>(string key, T defaultValue, Func<T, bool> validityCheck) =>
        configController.GetConfigValue(key, defaultValue) is { } value && validityCheck(value) ? value : defaultValue;
}
