using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What the player is told on the menu, one thing after the other. Nothing is told while a window stands above the menu, or once the menu is left.</summary>
internal sealed class StartScreenPopups
{
    private readonly List<IStartScreenPopupProvider> _waiting = [];
    private bool _isFree, _isTelling;

    /// <summary>The menu has come.</summary>
    public void Collect(IEnumerable<IMenuEntry> entries)
    {
        _waiting.Clear();
        _isTelling = false;
        foreach (var entry in entries)
        {
            if (entry.StartScreenPopup is not { } provider) continue;
            provider.RequestToShowPopup = Add;
            _waiting.Add(provider);
        }
    }

    public void Start()
    {
        _isFree = true;
        TellNext();
    }

    public void Stop() => _isFree = false;

    private void Add(IStartScreenPopupProvider provider)
    {
        if (!_waiting.Contains(provider)) _waiting.Add(provider);
        TellNext();
    }

    /// <summary>Who has just answered a question may be on his way into a new game, and would see it no more.</summary>
    private void TellNext() => Deferred.WaitFor(static () => !Service<InputLocker>().IsLocked, () =>
    {
        while (_isFree && !IsLeaving && !_isTelling && _waiting.Count > 0)
        {
            var provider = _waiting[0];
            _waiting.RemoveAt(0);
            _isTelling = true;      // before it opens anything, for it may close at once
            if (!provider.IsNeedToShowPopup() || !provider.ShowPopup(OnClosed)) _isTelling = false;
        }
    });

    private static bool IsLeaving => SceneHelper.IsSceneLoading || ProjectContext.GetInstance<SceneFade>() is { IsCovering: true };

    private void OnClosed()
    {
        _isTelling = false;
        TellNext();
    }
}
