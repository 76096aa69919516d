using KivoChess.Native;

namespace KivoChess.Board;

public interface IApplicationFocusListener
{
    /// <param name="hasFocus">Whether the app is in the foreground.</param>
    void OnAppFocusChanged(bool hasFocus);
}

/// <summary>Notifies listeners when the app goes to the background or comes back.</summary>
public sealed class AppStateObserver
{
    private readonly List<IApplicationFocusListener> _applicationFocusListeners = [];

    public AppStateObserver(IKivoAppController app) => app.AppStateChanged += OnAppStateChanged;

    public void AddListener(IApplicationFocusListener listener) => _applicationFocusListeners.Add(listener);

    public void RemoveListener(IApplicationFocusListener listener) => _applicationFocusListeners.Remove(listener);

    private void OnAppStateChanged(KivoAppState state)
    {
        foreach (var listener in _applicationFocusListeners.ToArray())
            listener.OnAppFocusChanged(state == KivoAppState.foreground);
    }
}
