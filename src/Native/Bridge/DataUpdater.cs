namespace KivoChess.Native;

/// <summary>Receives a text from a native module, first on request and then after each change.</summary>
public abstract class DataUpdater
{
    private Action<string>? _onDataUpdated;

    public void Initialize(Action<string> onDataUpdated)
    {
        _onDataUpdated = onDataUpdated;
        OnInitialize();
    }

    /// <summary>Registers for the module's messages and requests its data.</summary>
    protected abstract void OnInitialize();

    protected void OnDataReceived(string text) => _onDataUpdated?.Invoke(text);
}
