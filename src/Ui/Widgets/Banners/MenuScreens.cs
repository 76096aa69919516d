namespace KivoChess.Ui;

/// <summary>A feature's screen with a button or a tab of its own on the menu.</summary>
public interface IMenuScreen
{
    /// <summary>This player has the feature.</summary>
    bool IsOffered { get; }

    /// <summary>How many things in there are new to the player. Its button shows the number.</summary>
    int NewItemCount => 0;

    /// <summary>One of the two above is different now.</summary>
    event Action? Changed;

    void Open(IMenu menu);
}

/// <summary>
/// The screens to which the menu's buttons and tabs lead. A feature adds its own when it is set up, by the name that the menu's template
/// has for it: "awards" is the button at the top, and a tab has the name of its <see cref="TabBarButtonType"/>.
/// </summary>
public sealed class MenuScreens
{
    private readonly Dictionary<string, IMenuScreen> _screens = [];

    public void Add(string name, IMenuScreen screen) => _screens.Add(name, screen);
    public IMenuScreen? Find(string name) => _screens.GetValueOrDefault(name);
}
