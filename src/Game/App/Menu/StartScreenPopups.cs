using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What the player is told on the menu, one thing after the other. Nothing is told while a window stands above the menu, or once the menu is left.</summary>
internal sealed class StartScreenPopups
{
    private readonly List<IStartScreenPopupProvider> _pending = [];
    private bool _canShow, _isPopupOpen;

    /// <summary>The menu has come.</summary>
    public void Collect(IEnumerable<IMenuEntry> entries)
    {
        _pending.Clear();
        _isPopupOpen = false;
        foreach (var entry in entries)
        {
            if (entry.StartScreenPopup is not { } provider) continue;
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
        if (!_pending.Contains(provider)) _pending.Add(provider);
        ShowNext();
    }

    /// <summary>Who has just answered a question may be on his way into a new game, and would see it no more.</summary>
    private void ShowNext() => Deferred.WaitFor(static () => !Service<InputLocker>().IsLocked, () =>
    {
        while (_canShow && !IsSceneChanging && !_isPopupOpen && _pending.Count > 0)
        {
            var provider = _pending[0];
            _pending.RemoveAt(0);
            _isPopupOpen = true;      // before it opens anything, for it may close at once
            if (!provider.IsNeedToShowPopup() || !provider.ShowPopup(OnClosed)) _isPopupOpen = false;
        }
    });

    private static bool IsSceneChanging => SceneHelper.IsSceneLoading || ProjectContext.GetInstance<SceneFade>() is { IsCovering: true };

    private void OnClosed()
    {
        _isPopupOpen = false;
        ShowNext();
    }
}
