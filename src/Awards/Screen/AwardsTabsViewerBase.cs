using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>
/// Shows one tab at a time: the cups of the daily challenge, or the awards of events and tournaments. There is only a
/// tab for features that are switched on.
/// </summary>
public abstract class AwardsTabsViewerBase : Component
{
    [Authored]
    private AwardsTabAbstract _tabChallenges = null!;

    [Authored]
    private AwardsTabAbstract _tabEvents = null!;

    /// <summary>Raised when the player has swiped to another tab.</summary>
    public event Action<int>? TabChanged;

    /// <summary>Raised when a neighbouring tab becomes partly visible during a swipe.</summary>
    public event Action<int>? TabActivated;

    /// <summary>Whether the tabs are shown in a panel of another screen.</summary>
    protected virtual bool IsInAnotherScreen => false;

    protected AwardsTabAbstract[] Tabs { get; private set; } = [];

    private AwardsTabAbstract[] All => [_tabChallenges, _tabEvents];

    public virtual void Initialize(AwardsManager manager)
    {
        foreach (var tab in All)
            tab.Init(manager, IsInAnotherScreen);
    }

    public void Show(List<AwardsTabType> tabs, int tabIndex)
    {
        Tabs = [.. tabs.Select(tab => tab == AwardsTabType.Challenges ? _tabChallenges : _tabEvents)];
        foreach (var tab in All)
            tab.Node.Active = Tabs.Contains(tab);
        if (Tabs.Length == 0)
            return;
        LayOut(tabIndex);
        Tabs[tabIndex].OnShow();
        ShowWithoutAnimation(tabIndex);
    }

    public virtual void Hide()
    {
        foreach (var tab in Tabs)
            tab.OnHide();
    }

    public abstract void Select(int index);

    /// <summary>Updates the tabs without scrolling them.</summary>
    public virtual void Refresh()
    {
        foreach (var tab in Tabs)
            tab.Refresh();
    }

    /// <summary>Places the tabs before they are filled.</summary>
    protected abstract void LayOut(int index);

    protected virtual void ShowWithoutAnimation(int index) { }

    protected void OnPageTurned(int index) => TabChanged?.Invoke(index);

    protected void Activate(int index)
    {
        if (index < 0 || index >= Tabs.Length)
            return;
        Tabs[index].OnShow();
        TabActivated?.Invoke(index);
    }
}
