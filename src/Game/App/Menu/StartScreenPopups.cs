using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Shows the popups of features on the menu one after another. None is shown while another window covers the menu, or
/// after the player has left it.
/// </summary>
internal sealed class StartScreenPopups
{
    private readonly List<IStartScreenPopupProvider> _pending = [];
    private bool _canShow;
    private bool _isPopupOpen;

    /// <summary>Collects the popups of all visible features. Called when the menu is shown.</summary>
    public void Collect(IEnumerable<IMenuEntry> entries)
    {
        _pending.Clear();
        _isPopupOpen = false;
        foreach (var entry in entries)
        {
            if (entry.StartScreenPopupProvider is not { } provider)
                continue;
            provider.RequestToShowPopup = Add;
            _pending.Add(provider);
        }
    }

    public void Start()
    {
        _canShow = true;
        ShowNext();
    }

    public void Stop() => _canShow = false;

    private void Add(IStartScreenPopupProvider provider)
    {
        if (!_pending.Contains(provider))
            _pending.Add(provider);
        ShowNext();
    }

    /// <summary>
    /// Shows the next popup. Waits until input is unlocked, because the player may be about to start a game and would
    /// miss the popup.
    /// </summary>
    private void ShowNext() =>
        Deferred.WaitFor(
            static () => !Service<InputLocker>().IsLocked,
            () =>
            {
                while (_canShow && !IsSceneChanging && !_isPopupOpen && _pending.Count > 0)
                {
                    var provider = _pending[0];
                    _pending.RemoveAt(0);
                    _isPopupOpen = true; // set before the call, because the popup may close immediately
                    if (!provider.IsNeedToShowPopup() || !provider.ShowPopup(OnClosed))
                        _isPopupOpen = false;
                }
            }
        );

    private static bool IsSceneChanging =>
        SceneHelper.IsSceneLoading || ProjectContext.GetInstance<SceneFade>() is { IsCovering: true };

    private void OnClosed()
    {
        _isPopupOpen = false;
        ShowNext();
    }
}
