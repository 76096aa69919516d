namespace KivoChess.Native;

/// <summary>The configuration comes as JSON text inside a JSON text.</summary>
internal sealed class ConfigDataUpdaterAndroid : DataUpdater
{
    protected override void OnInitialize()
    {
        KivoDispatcher.RegisterListener(OnNativeMessage);
        AndroidInvoker.CallStatic(AndroidModule.Config, "ConfigInit", "[config]");
    }

    private void OnNativeMessage(string message, string data)
    {
        if (message == "EConfigReceived") OnDataReceived(NativeMessage.GetText(data, "config") ?? "");
    }
}
