using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>
/// Reads the remote configuration from a local file. The configuration is always marked as made for this version of the
/// game, because the start would otherwise wait for a newer one.
/// </summary>
internal sealed class ConfigPlugin(LocalDevice device) : NativePlugin
{
    private SettingsFile? _values;

    public void ConfigInit()
    {
        if (_values is null)
        {
            _values = device.Open("config");
            _values.Changed += SendConfig;
        }
        SendConfig();
    }

    private void SendConfig()
    {
        var config = _values!.ToJson(("config_app_version", device.World.Options.AppVersion));
        Send("EConfigReceived", $$"""{"config":"{{JsonEncodedText.Encode(config)}}"}""");
    }
}

/// <summary>Reads the groups of A/B tests from a local file.</summary>
internal sealed class AbTestPlugin(LocalDevice device) : NativePlugin
{
    private SettingsFile? _testGroups;

    public void AbTestInit()
    {
        if (_testGroups is null)
        {
            _testGroups = device.Open("ab-tests");
            _testGroups.Changed += SendTestGroups;
        }
        SendTestGroups();
    }

    private void SendTestGroups() => Send("EABTestUpdated", _testGroups!.ToJson());
}
