namespace KivoChess.Ui;

/// <summary>A screen of a feature that has its own button or tab on the menu.</summary>
public interface IMenuScreen
{
    /// <summary>Whether the feature is available to this player.</summary>
    bool IsOffered { get; }

    /// <summary>Number of items on the screen that are new to the player. The button shows this number.</summary>
    int NewItemCount => 0;

    /// <summary>Raised when <see cref="IsOffered"/> or <see cref="NewItemCount"/> has changed.</summary>
    event Action? Changed;

    void Open(IMenu menu);
}

/// <summary>
/// The screens that open with the menu's buttons and tabs. Each feature adds its screens by the name that the menu's
/// template uses: "awards" for the button at the top, or a <see cref="TabBarButtonType"/> for a tab.
/// </summary>
public sealed class MenuScreens
{
    private readonly Dictionary<string, IMenuScreen> _screens = [];

    public void Add(string name, IMenuScreen screen) => _screens.Add(name, screen);

    public IMenuScreen? Find(string name) => _screens.GetValueOrDefault(name);
}
