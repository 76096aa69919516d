/*
 * Builds the tab bar from the values of TabBarButtonType whose names MenuScreens knows. Show and
 * each later change of such a screen rebuild the buttons, and a tap opens the matching screen with
 * the menu stored by Show.
 */
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// The tab bar below the menu. It has a tab for the menu and one for each feature's screen, and is hidden if there are
/// no such screens.
/// </summary>
public sealed class MenuTabs : Component, IMenuEntry
{
    [Authored]
    private TabBarController _bar = null!;
    private IMenu _menu = null!;

    public event Action? Changed
    {
        add
        {
            foreach (var (_, screen) in Screens)
                screen.Changed += value;
        }
        remove
        {
            foreach (var (_, screen) in Screens)
                screen.Changed -= value;
        }
    }

    public bool IsOffered => Screens.Any(static tab => tab.Screen.IsOffered);
    public bool HasContent => true;

    /// <summary>
    /// Runs again at each use, so it reflects the screens registered at that moment. It is empty
    /// while there is no MenuScreens.
    /// </summary>
    private static IEnumerable<(TabBarButtonType Tab, IMenuScreen Screen)> Screens =>
        from tab in Enum.GetValues<TabBarButtonType>()
        let screen = ProjectContext.GetInstance<MenuScreens>()?.Find(tab.ToString())
        where screen is not null
        select (tab, screen);

    public void Show(IMenu menu)
    {
        _menu = menu;
        Changed += ShowTabs;
        ShowTabs();
    }

    public void Subscribe() => _bar.Subscribe(OnTab);

    public void Unsubscribe() => _bar.Unsubscribe();

    public void Hide()
    {
        Changed -= ShowTabs;
        _bar.Hide();
    }

    protected override void OnDestroyed() => Changed -= ShowTabs;

    private void ShowTabs()
    {
        // Main is added by hand, so it is present whatever is offered. With only DailyChallenge
        // offered, the bar gets Main and DailyChallenge.
        _bar.SetButtons(
            [TabBarButtonType.Main, .. from tab in Screens where tab.Screen.IsOffered select tab.Tab],
            TabBarButtonType.Main
        );
        _bar.Show();
    }

    private void OnTab(TabBarButtonType type)
    {
        // Main stands for the menu itself, so there is nothing to open. Other tabs were made from
        // found screens, hence the lookup expects a result.
        if (type != TabBarButtonType.Main)
            Service<MenuScreens>().Find(type.ToString())!.Open(_menu);
    }
}
