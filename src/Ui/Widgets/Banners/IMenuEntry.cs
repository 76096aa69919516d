namespace KivoChess.Ui;

/// <summary>
/// What a feature has on the main menu: a banner, a tab, a button. The menu finds the entries in its template, from the top, and knows
/// nothing else of the features. So a new one puts a component that implements this into the menu's template, and is there.
/// <para>
/// While the menu stands, the order is <see cref="Show"/>, <see cref="Subscribe"/>, <see cref="Unsubscribe"/>, <see cref="Hide"/>; the middle
/// two may come several times, for each window that opens above the menu. The menu switches the entry's node on and off.
/// </para>
/// </summary>
public interface IMenuEntry
{
    /// <summary>The feature has been set up, and this player has it. Asked each time the menu comes; nothing else is called before it is true.</summary>
    bool IsOffered { get; }

    /// <summary>There is something to show now, such as an event that runs. Asked after <see cref="Show"/> and after each <see cref="Changed"/>.</summary>
    bool HasContent { get; }

    /// <summary>One of the two above may be different now. The menu makes room for the entry, or closes up, at once.</summary>
    event Action? Changed;

    /// <summary>The menu comes.</summary>
    void Show(IMenu menu);

    /// <summary>Taps count from now on.</summary>
    void Subscribe();
    void Unsubscribe();

    /// <summary>The menu has gone.</summary>
    void Hide();

    /// <summary>How many other banners stand above this one; a banner may give way a little to them.</summary>
    void SetBannersAbove(int above) { }

    /// <summary>Something that the player should be told on the menu. Read after each <see cref="Show"/>.</summary>
    IStartScreenPopupProvider? StartScreenPopup => null;
}

/// <summary>The menu as its entries see it.</summary>
public interface IMenu
{
    IWindowsManager Windows { get; }

    /// <summary>Closes the menu with all that stands above it, and then goes on, for example with a screen of the feature's own.</summary>
    void CloseMenu(Action? then = null);
}
