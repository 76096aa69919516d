using KivoChess.Engine;

namespace KivoChess.Ui;

public enum TabBarButtonType
{
    Empty,
    Main,
    DailyChallenge,
    Statistic,
    CustomButton1,
    CustomButton2,
    CustomButton3,
    Meta,
    Me,
}

/// <summary>One tab of the tab bar. The colour of its icon and caption shows whether it is selected.</summary>
public sealed class TabBarButton : Component
{
    [Authored]
    private Button _button = null!;

    [Authored]
    private Visual[] _graphics = [];

    [Authored]
    private LocalizedRichTextField? _textField;

    /// <summary>Difference between the width of a tab and that of its caption, on tablets.</summary>
    [Authored]
    private float _extraButtonSpaceTablet = 70;

    [Authored]
    private UiElementsThemeColorKey _enabledColorKey = UiElementsThemeColorKey.tab_bar_enable;

    [Authored]
    private UiElementsThemeColorKey _disabledColorKey = UiElementsThemeColorKey.tab_bar_disable;

    private Action<TabBarButtonType>? _onClickAction;

    [Authored]
    public TabBarButtonType Type { get; private set; }

    [Authored]
    public Label? Text { get; private set; }

    /// <summary>Whether the tab is selected.</summary>
    public bool State
    {
        get;
        set
        {
            field = _button.IgnoresClicks = value;
            UpdateColor();
        }
    }

    /// <summary>Updates the caption to the active language.</summary>
    public void Initialize()
    {
        _textField ??= Text?.Node.Get<LocalizedRichTextField>();
        _textField?.StartNow();
    }

    public void OnSubscribe(Action<TabBarButtonType> onClick)
    {
        _onClickAction = onClick;
        _button.Clicked += Click;
    }

    public void OnUnsubscribe() => _button.RemoveClickListeners();

    public float GetPreferredWidth() => _extraButtonSpaceTablet + (Text?.PreferredWidth ?? 0);

    /// <summary>Places the tab at a distance from the left edge of the bar. It fills the height of the bar.</summary>
    public void SetPlace(float x, float width)
    {
        Box.Anchors = new(new(0, 0), new(0, 1));
        Box.Pivot = new(0, 0.5f);
        Box.Insets = new(x, 0, -x - width, 0);
    }

    /// <summary>
    /// Places the tab relative to the middle of the bar, so that its position stays right when the width of the bar
    /// changes.
    /// </summary>
    public void SetPlaceFromMiddle(float x, float width)
    {
        Box.Anchors = new(new(0.5f, 0), new(0.5f, 1));
        Box.Pivot = new(0.5f, 0.5f);
        Box.Insets = new(x - width / 2, 0, -x - width / 2, 0);
    }

    protected override void OnActivated()
    {
        ThemeManager.OnThemeChanged += UpdateColor;
        UpdateColor();
    }

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= UpdateColor;

    private void UpdateColor()
    {
        if (!ThemeManager.GetColorStatic(State ? _enabledColorKey : _disabledColorKey, out var color))
            return;
        foreach (var graphic in _graphics)
            graphic.Color = color;
    }

    private void Click() => _onClickAction?.Invoke(Type);
}
