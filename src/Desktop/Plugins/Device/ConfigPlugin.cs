using System.Text.Json;
using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>The remote configuration is a file. It counts as made for this version, so that no start waits for a fresher one.</summary>
internal sealed class ConfigPlugin(LocalDevice device) : NativePlugin
{
    private EditableFile? _values;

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

/// <summary>So are the groups of A/B tests.</summary>
internal sealed class AbTestPlugin(LocalDevice device) : NativePlugin
{
    private EditableFile? _groups;

    public void AbTestInit()
    {
        if (_groups is null)
        {
            _groups = device.Open("ab-tests");
            _groups.Changed += SendGroups;
        }
        SendGroups();
    }

    private void SendGroups() => Send("EABTestUpdated", _groups!.ToJson());
}
