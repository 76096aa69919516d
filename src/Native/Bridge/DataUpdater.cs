namespace KivoChess.Native;

/// <summary>A native module that sends one text, and sends it again when it has changed.</summary>
public abstract class DataUpdater
{
    private Action<string>? _onDataUpdated;

    public void Initialize(Action<string> onDataUpdated)
    {
        _onDataUpdated = onDataUpdated;
        OnInitialize();
    }

    /// <summary>Begins to listen and asks the module for its data.</summary>
    protected abstract void OnInitialize();

    protected void OnDataReceived(string text) => _onDataUpdated?.Invoke(text);
}
