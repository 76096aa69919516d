using KivoChess.Native;

namespace KivoChess.GameServices;

/// <summary>Reads a configured value, and takes the game's own where the configured one makes no sense.</summary>
public sealed class ConfigWrapper(IConfigController configController)
{
    public T GetValue<T>(string key, T defaultValue, Func<T, bool> validityCheck) =>
        configController.GetConfigValue(key, defaultValue) is { } value && validityCheck(value) ? value : defaultValue;
}
