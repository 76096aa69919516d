using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>Shows one tab at a time, out of those for which the player has the features.</summary>
public abstract class AwardsTabsViewerBase : Component
{
    [Authored] private AwardsTabAbstract _tabChallenges = null!, _tabEvents = null!;

    /// <summary>The player has turned to another tab with his finger.</summary>
    public event Action<int>? TabChanged;

    /// <summary>A tab comes into view beside the one that the player sees.</summary>
    public event Action<int>? TabActivated;

    /// <summary>The tabs are part of another screen.</summary>
    protected virtual bool IsInner => false;

    protected AwardsTabAbstract[] Tabs { get; private set; } = [];

    private AwardsTabAbstract[] All => [_tabChallenges, _tabEvents];

    public virtual void Initialize(AwardsManager manager)
    {
        foreach (var tab in All) tab.Init(manager, IsInner);
    }

    public void Show(List<AwardsTabType> tabs, int tabIndex)
    {
        Tabs = [.. tabs.Select(tab => tab == AwardsTabType.Challenges ? _tabChallenges : _tabEvents)];
        foreach (var tab in All) tab.Node.Active = Tabs.Contains(tab);
        if (Tabs.Length == 0) return;
        LayOut(tabIndex);
        Tabs[tabIndex].OnShow();
        ShowWithoutAnimation(tabIndex);
    }

    public virtual void Hide()
    {
        foreach (var tab in Tabs) tab.OnHide();
    }

    public abstract void Select(int index);

    /// <summary>Shows what has changed, where the player stands.</summary>
    public virtual void Refresh()
    {
        foreach (var tab in Tabs) tab.Refresh();
    }

    /// <summary>Gives the tabs their places, before any of them is filled.</summary>
    protected abstract void LayOut(int index);

    protected virtual void ShowWithoutAnimation(int index) { }

    protected void OnPageTurned(int index) => TabChanged?.Invoke(index);

    protected void Activate(int index)
    {
        if (index < 0 || index >= Tabs.Length) return;
        Tabs[index].OnShow();
        TabActivated?.Invoke(index);
    }
}
