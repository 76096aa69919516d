using KivoChess.Awards;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Opens the player's awards from a button on the menu. Players without awards see which ones they can win.
/// </summary>
public sealed class AwardsMenuScreen : IMenuScreen
{
    private readonly AwardsManager _manager;

    public AwardsMenuScreen(AwardsManager manager)
    {
        _manager = manager;
        manager.AwardsCountChanged += () => Changed?.Invoke();
        manager.UnwatchedCountChanged += () => Changed?.Invoke();
        manager.OnCatalogUpdated += _ => Changed?.Invoke(); // the number of new awards depends on the catalogue
    }

    public event Action? Changed;

    public bool IsOffered => true;
    public int NewItemCount => _manager.GetTotalUnwatched();

    public void Open(IMenu menu) =>
        menu.Windows.Open<AwardsScreenVc, AwardsScreenData>(new(), SheetOrPage.OpenTransition, SheetOrPage.IsSheet);
}
