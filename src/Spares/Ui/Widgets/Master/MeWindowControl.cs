using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// An element in the list of a <see cref="MeWindowView"/>. This base class is only an empty space, or a line between
/// two buttons of a group.
/// </summary>
public class MeWindowControl : Component
{
    public MeWindowElementModel Model { get; private set; } = null!;
    public bool IsShown => Node.Active;

    internal void Initialize(MeWindowElementModel model)
    {
        Model = model;
        OnInitialize();
    }

    protected virtual void OnInitialize() { }

    public virtual void Subscribe() { }

    public virtual void Unsubscribe() { }

    public virtual void Select() { }

    public virtual void Deselect() { }

    /// <summary>Sets which corners are rounded, so that a group of elements looks like one card.</summary>
    public virtual void SetRoundedCorners(Corners corners) { }
}

/// <summary>A button in the list. On tablets it stays highlighted while its details are open.</summary>
public class MeWindowControlButton : MeWindowControl
{
    [Authored]
    private Button _button = null!;

    [Authored]
    private Image _backgroundImage = null!;

    [Authored]
    private Label _titleTextRich = null!;

    [Authored]
    private LocalizedRichTextField _titleText = null!;

    [Authored]
    private LocalizedRichTextField? _subtitleText;

    [Authored]
    private Image? _icon;

    [Authored]
    private Image? _iconBack;

    /// <summary>Arrow that is shown on phones, where the details replace the list.</summary>
    [Authored]
    private Node? _chevron;

    public bool Selected { get; private set; }

    protected override void OnInitialize()
    {
        var settings = Model.Settings;
        Show(_titleText, settings.LocalizationKeyTitle);
        if (_subtitleText is not null)
            Show(_subtitleText, settings.LocalizationKeySubtitile);
        _icon?.Picture = settings.Sprite;
        _iconBack?.Color = settings.SpriteBackColor;
        _chevron?.Active = !ScreenUtils.IsTablet;

        static void Show(LocalizedRichTextField field, string key)
        {
            field.Node.Active = key.Length > 0;
            field.KeyProperty = key;
        }
    }

    public override void Subscribe() => _button.Clicked += OnButtonClick;

    public override void Unsubscribe() => _button.Clicked -= OnButtonClick;

    public override void Select() => ShowSelected(true);

    public override void Deselect() => ShowSelected(false);

    public override void SetRoundedCorners(Corners corners) => _backgroundImage.Rounded = corners;

    protected override void OnActivated()
    {
        ThemeManager.OnThemeChanged += ShowColors;
        ShowColors();
    }

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= ShowColors;

    private void ShowSelected(bool selected)
    {
        Selected = selected;
        ShowColors();
    }

    private void ShowColors()
    {
        Take(
            _backgroundImage,
            Selected
                ? UiElementsThemeColorKey.me_window_tablet_selected_color
                : UiElementsThemeColorKey.me_window_button_background
        );
        Take(
            _titleTextRich,
            Selected
                ? UiElementsThemeColorKey.me_window_title_text_selected
                : UiElementsThemeColorKey.me_window_title_text
        );

        static void Take(Visual graphic, UiElementsThemeColorKey key)
        {
            if (ThemeManager.GetColorStatic(key, out var color))
                graphic.Color = color;
        }
    }

    private void OnButtonClick()
    {
        Model.Settings.PressActionDefault?.Invoke(Model);
        Model.PressActionInner(Model);
    }
}
