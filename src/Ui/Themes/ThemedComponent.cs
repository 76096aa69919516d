using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Something on the screen that follows the theme while it is shown.</summary>
public abstract class ThemedComponent : Component
{
    private int _theme = -1;
    private bool _isInitialized, _isSubscribed;

    /// <summary>Looks the values up and sets them.</summary>
    protected abstract void OnApply();

    /// <summary>Finds what is to be set; once, before the first time.</summary>
    protected virtual void OnInitialize() { }

    /// <summary>Does nothing if the theme is the one it was last applied for.</summary>
    public void Apply()
    {
        Initialize();
        if (_theme == ThemeManager.ThemeStatic) return;
        OnApply();
        _theme = ThemeManager.ThemeStatic;
    }

    protected void Initialize()
    {
        if (_isInitialized) return;
        _isInitialized = true;
        OnInitialize();
    }

    protected void Subscribe()
    {
        if (_isSubscribed) return;
        _isSubscribed = true;
        ThemeManager.OnThemeChanged += Apply;
    }

    protected void Unsubscribe()
    {
        if (!_isSubscribed) return;
        _isSubscribed = false;
        ThemeManager.OnThemeChanged -= Apply;
    }

    protected override void OnActivated()
    {
        Subscribe();
        Apply();
    }

    protected override void OnDeactivated() => Unsubscribe();
}
