namespace KivoChess.Native;

/// <summary>Receives the remote configuration. It is a JSON text inside a JSON message.</summary>
internal sealed class ConfigDataUpdaterAndroid : DataUpdater
{
    protected override void OnInitialize()
    {
        KivoDispatcher.RegisterListener(OnNativeMessage);
        AndroidInvoker.CallStatic(AndroidModule.Config, "ConfigInit", "[config]");
    }

    private void OnNativeMessage(string message, string data)
    {
        if (message == "EConfigReceived")
            OnDataReceived(NativeMessage.GetText(data, "config") ?? "");
    }
}
