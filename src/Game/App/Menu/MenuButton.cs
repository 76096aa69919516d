/*
 * Ties one menu button to the screen registered under the key in _screen. The screen is looked up
 * again on each access and supplies the availability, the change event and the count. Show must
 * come before Subscribe, because a click passes on the menu stored there.
 */
using System.Globalization;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Opens a feature's screen, and shows the number of new items on it.</summary>
public sealed class MenuButton : Component, IMenuEntry
{
    [Authored]
    private string _screen = "";

    [Authored]
    private KivoButton _button = null!;

    [Authored]
    private Node? _counter;

    [Authored]
    private Label? _counterText;
    private IMenu _menu = null!;

    public event Action? Changed
    {
        add
        {
            if (Screen is { } screen)
                screen.Changed += value;
        }
        remove
        {
            if (Screen is { } screen)
                screen.Changed -= value;
        }
    }

    public bool IsOffered => Screen is { IsOffered: true };
    public bool HasContent => true;

    private IMenuScreen? Screen => ProjectContext.GetInstance<MenuScreens>()?.Find(_screen);

    public void Show(IMenu menu)
    {
        _menu = menu;
        Changed += Count;
        Count();
    }

    public void Subscribe() => _button.Subscribe(() => Screen!.Open(_menu));

    public void Unsubscribe() => _button.UnsubscribeAll();

    public void Hide() => Changed -= Count;

    protected override void OnDestroyed() => Changed -= Count;

    private void Count()
    {
        // Relies on Show being called only for an offered entry, which means that a screen was
        // found.
        var news = Screen!.NewItemCount;
        _counter?.Active = news > 0;
        // A count of 3 shows "3"; 0 hides the counter and empties its text.
        _counterText?.Text = news > 0 ? news.ToString(CultureInfo.InvariantCulture) : "";
    }
}
