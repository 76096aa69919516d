using KivoChess.Awards;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The awards behind their button on the menu. It comes with the first award, be it one that is still to be won.</summary>
public sealed class AwardsMenuScreen : IMenuScreen
{
    private readonly AwardsManager _manager;

    public AwardsMenuScreen(AwardsManager manager)
    {
        _manager = manager;
        manager.AwardsCountChanged += () => Changed?.Invoke();
        manager.UnwatchedCountChanged += () => Changed?.Invoke();
        manager.OnCatalogUpdated += _ => Changed?.Invoke();
    }

    public event Action? Changed;

    public bool IsOffered => _manager.DataManager.Data is { ChallengeModels.Count: > 0 } or { EventModels.Count: > 0 };
    public int News => _manager.GetTotalUnwatched();

    public void Open(IMenu menu) =>
        menu.Windows.Open<AwardsScreenVc, AwardsScreenData>(new(), SheetOrPage.Opens, SheetOrPage.IsSheet);
}
