using KivoChess.Awards;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The awards behind their button on the menu. Who has none yet finds there what he can win, or why that cannot be told now.</summary>
public sealed class AwardsMenuScreen : IMenuScreen
{
    private readonly AwardsManager _manager;

    public AwardsMenuScreen(AwardsManager manager)
    {
        _manager = manager;
        manager.AwardsCountChanged += () => Changed?.Invoke();
        manager.UnwatchedCountChanged += () => Changed?.Invoke();
        manager.OnCatalogUpdated += _ => Changed?.Invoke();     // only what it knows is counted
    }

    public event Action? Changed;

    public bool IsOffered => true;
    public int News => _manager.GetTotalUnwatched();

    public void Open(IMenu menu) =>
        menu.Windows.Open<AwardsScreenVc, AwardsScreenData>(new(), SheetOrPage.OpenTransition, SheetOrPage.IsSheet);
}
