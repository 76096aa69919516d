using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Base class for components that change with the theme while they are active.</summary>
public abstract class ThemedComponent : Component
{
    private int _theme = -1;
    private bool _isInitialized;
    private bool _isSubscribed;

    /// <summary>Reads the values from the theme and applies them.</summary>
    protected abstract void OnApply();

    /// <summary>Called once before the first <see cref="OnApply"/>, to find the objects that it changes.</summary>
    protected virtual void OnInitialize() { }

    /// <summary>Applies the current theme. Does nothing if it is already applied.</summary>
    public void Apply()
    {
        Initialize();
        if (_theme == ThemeManager.ThemeStatic)
            return;
        OnApply();
        _theme = ThemeManager.ThemeStatic;
    }

    protected void Initialize()
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        OnInitialize();
    }

    protected void Subscribe()
    {
        if (_isSubscribed)
            return;
        _isSubscribed = true;
        ThemeManager.OnThemeChanged += Apply;
    }

    protected void Unsubscribe()
    {
        if (!_isSubscribed)
            return;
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
