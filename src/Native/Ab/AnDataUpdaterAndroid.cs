namespace KivoChess.Native;

/// <summary>Receives the player's groups in A/B tests as a JSON object, with one entry for each test.</summary>
internal sealed class AnDataUpdaterAndroid : DataUpdater
{
    protected override void OnInitialize()
    {
        KivoDispatcher.RegisterListener(OnNativeMessage);
        AndroidInvoker.CallStatic(AndroidModule.Ab, "AbTestInit", "[ab]");
    }

    private void OnNativeMessage(string message, string data)
    {
        if (message == "EABTestUpdated")
            OnDataReceived(data);
    }
}
