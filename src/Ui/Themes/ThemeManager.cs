using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Saved data about the player's theme.</summary>
public sealed class ThemeManagerData
{
    public string? ThemeName;
    public int CurrentTheme;
    public bool IsLocked;
}

/// <summary>
/// Manages the current theme. Finds its colours, pictures and other values by a key. Other code uses the static
/// members.
/// </summary>
public class ThemeManager
{
    private const string DataKey = "ThemeManager.Data";

    private sealed class SharedState
    {
        public ThemeManager? Manager;
        public readonly List<IThemeProvider> Providers = [];
        public Action? Changed;
    }

    private IDataProvider _dataProvider = null!;
    private ThemesCatalog _catalog = null!;
    private ThemeManagerData _data = new();

    private static SharedState Current => World.Current.Shared<SharedState>();
    private static ThemeManager? Instance => Current.Manager;

    /// <summary>Raised when another theme is shown.</summary>
    public static event Action? OnThemeChanged
    {
        add => Current.Changed += value;
        remove => Current.Changed -= value;
    }

    /// <summary>Index of the current theme in the catalogue, or -1 if there is no manager.</summary>
    public static int ThemeStatic
    {
        get => Instance?.Theme ?? -1;
        set => Instance?.Theme = value;
    }

    public static string? ThemeName => Instance?._catalog.Themes.ElementAtOrDefault(ThemeStatic)?.ThemeName;
    public static int ThemeCount => Instance?._catalog.Themes.Count ?? -1;

    /// <summary>
    /// Finds a colour of the current theme. Returns false and a transparent colour if the key is unknown.
    /// </summary>
    public static bool GetColorStatic(string? key, out Color value)
    {
        value = Color.Clear;
        if (key is null || Instance is not { } manager)
            return false;
        if (manager.GetColor(key, out value))
            return true;
        foreach (var provider in Current.Providers)
            if (provider.GetColor(key, ref value))
                return true;
        return false;
    }

    /// <summary>Finds a colour by a key that is not a text, usually an enum value.</summary>
    public static bool GetColorStatic(object? key, out Color value) => GetColorStatic(key?.ToString(), out value);

    public static bool GetSpriteStatic(string? key, out Picture? value)
    {
        value = null;
        if (key is null || Instance is not { } manager)
            return false;
        if (manager.GetSprite(key, out value))
            return true;
        foreach (var provider in Current.Providers)
            if (provider.GetSprite(key, ref value))
                return true;
        return false;
    }

    /// <summary>Finds a picture by a key that is not a text, usually an enum value.</summary>
    public static bool GetSpriteStatic(object? key, out Picture? value) => GetSpriteStatic(key?.ToString(), out value);

    public static bool GetSpriteExtendedStatic(string? key, out Picture? value, out float multiplier)
    {
        value = null;
        multiplier = 1;
        if (key is null || Instance is not { } manager)
            return false;
        if (manager.GetSpriteExtended(key, out value, out multiplier))
            return true;
        foreach (var provider in Current.Providers)
            if (provider.GetSpriteExtended(key, ref value, ref multiplier))
                return true;
        return false;
    }

    public static bool GetStateStatic(string? key, out bool value)
    {
        value = false;
        if (key is null || Instance is not { } manager)
            return false;
        if (manager.GetState(key, out value))
            return true;
        foreach (var provider in Current.Providers)
            if (provider.GetState(key, ref value))
                return true;
        return false;
    }

    public static void RegisterThemeProvider(IThemeProvider? provider)
    {
        if (provider is not null && !Current.Providers.Contains(provider))
            Current.Providers.Add(provider);
    }

    public static bool UnregisterThemeProvider(IThemeProvider provider) => Current.Providers.Remove(provider);

    public void Init(IDataProvider dataProvider, ThemesCatalog catalog)
    {
        _dataProvider = dataProvider;
        _data = LoadData();
        _catalog = catalog;
        Current.Manager = this;
    }

    /// <summary>Index of the current theme in the catalogue. A new value is saved for the next start.</summary>
    public int Theme
    {
        get => _data.CurrentTheme;
        set
        {
            if (value == _data.CurrentTheme)
                return;
            _data.CurrentTheme = value;
            Save();
            InvokeThemeChange();
        }
    }

    /// <summary>
    /// Shows a theme without saving the choice. Does nothing if the catalogue has no theme of this name.
    /// </summary>
    public void Show(string themeName)
    {
        var index = _catalog.Themes.FindIndex(theme => theme?.ThemeName == themeName);
        if (index < 0 || index == _data.CurrentTheme)
            return;
        _data.CurrentTheme = index;
        InvokeThemeChange();
    }

    public bool GetColor(string key, out Color value) => _catalog.GetColor(Theme, key, out value);

    public bool GetSprite(string key, out Picture? value) => _catalog.GetSprite(Theme, key, out value);

    public bool GetSpriteExtended(string key, out Picture? value, out float multiplier) =>
        _catalog.GetSpriteExtended(Theme, key, out value, out multiplier);

    public bool GetState(string key, out bool value) => _catalog.GetState(Theme, key, out value);

    /// <summary>
    /// Notifies all listeners of the new theme. Features are only notified if the catalogue contains the theme, because
    /// they need its name.
    /// </summary>
    protected virtual void InvokeThemeChange()
    {
        if (ThemeName is { } name)
            foreach (var provider in Current.Providers.ToArray())
                provider.ThemeChanged(name);
        World.Current.Log.Notify(Current.Changed, static listener => listener());
    }

    protected virtual ThemeManagerData LoadData() => _dataProvider.GetValue(DataKey, new ThemeManagerData());

    protected virtual void Save() => _dataProvider.SetValue(DataKey, _data);
}
