using KivoChess.Awards;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Opens the player's awards from a button on the menu. Without any awards, the screen shows which can be won, or why it cannot show them now.
/// </summary>
public sealed class AwardsMenuScreen : IMenuScreen
{
    private readonly AwardsManager _manager;

    public AwardsMenuScreen(AwardsManager manager)
    {
        _manager = manager;
        manager.AwardsCountChanged += () => Changed?.Invoke();
        manager.UnwatchedCountChanged += () => Changed?.Invoke();
        manager.OnCatalogUpdated += _ => Changed?.Invoke();     // only awards in the catalogue are counted
    }

    public event Action? Changed;

    public bool IsOffered => true;
    public int NewItemCount => _manager.GetTotalUnwatched();

    public void Open(IMenu menu) =>
        menu.Windows.Open<AwardsScreenVc, AwardsScreenData>(new(), SheetOrPage.OpenTransition, SheetOrPage.IsSheet);
}
