namespace KivoChess.Native;

/// <summary>The groups come as one JSON object: test by test, each with its group.</summary>
internal sealed class AnDataUpdaterAndroid : DataUpdater
{
    protected override void OnInitialize()
    {
        KivoDispatcher.RegisterListener(OnNativeMessage);
        AndroidInvoker.CallStatic(AndroidModule.Ab, "AbTestInit", "[ab]");
    }

    private void OnNativeMessage(string message, string data)
    {
        if (message == "EABTestUpdated") OnDataReceived(data);
    }
}
