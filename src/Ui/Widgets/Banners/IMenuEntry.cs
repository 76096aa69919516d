namespace KivoChess.Ui;

/// <summary>
/// An element of a feature on the main menu: a banner, a tab or a button. The menu finds all components with this
/// interface in its template, from top to bottom. It calls <see cref="Show"/>, <see cref="Subscribe"/>, <see
/// cref="Unsubscribe"/> and <see cref="Hide"/>, in this order. The middle two are repeated for each window that opens
/// above the menu. The menu also activates and deactivates the element's node.
/// </summary>
public interface IMenuEntry
{
    /// <summary>
    /// Whether the feature is ready and available to this player. Read whenever the menu opens. If false, no other
    /// member is used.
    /// </summary>
    bool IsOffered { get; }

    /// <summary>
    /// Whether the feature has something to show, such as a running event. Read after <see cref="Show"/> and after each
    /// <see cref="Changed"/>.
    /// </summary>
    bool HasContent { get; }

    /// <summary>
    /// Raised when <see cref="IsOffered"/> or <see cref="HasContent"/> may have changed. The menu updates its layout at
    /// once.
    /// </summary>
    event Action? Changed;

    /// <summary>Called when the menu opens.</summary>
    void Show(IMenu menu);

    /// <summary>Starts to react to taps.</summary>
    void Subscribe();
    void Unsubscribe();

    /// <summary>Called when the menu has closed.</summary>
    void Hide();

    /// <summary>Sets the number of other banners above this one, so that a banner can adapt its position.</summary>
    void SetBannersAbove(int above) { }

    /// <summary>Popup that the feature may want to show on the menu. Read after each <see cref="Show"/>.</summary>
    IStartScreenPopupProvider? StartScreenPopupProvider => null;
}

/// <summary>The main menu, for the features that are shown on it.</summary>
public interface IMenu
{
    IWindowsManager Windows { get; }

    /// <summary>
    /// Closes the menu with all windows above it, then calls the action, for example to open a screen of the feature.
    /// </summary>
    void CloseMenu(Action? then = null);
}
