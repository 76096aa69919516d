/*
 * Shows, hides and lays out a message card from the texts, colours and close action in its
 * Settings. PlayShow refreshes the whole card before it moves; a change of language or orientation
 * repeats only the layout steps it needs. Texts are set before the height is measured, and Arabic
 * line fixing comes last. Showing and hiding share one animation field, so each stops the previous
 * animation first. The close button only calls the action in Settings and leaves hiding to the
 * owner.
 */
using System.Numerics;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A card with a message that slides down from the upper edge and up again. The owner copies the template, then calls
/// <see cref="OnInit"/>, <see cref="OnSubscribe"/> and <see cref="PlayShow"/>. A hidden toast can be shown again.
/// </summary>
public class ToastController : ThemedComponent
{
    private const float AnimationOffset = 142;
    private const float Duration = 0.3f;
    private const float TabletHeight = 70; // initial height, until it is computed from the texts

    [Authored]
    private Image _background = null!;

    [Authored]
    private Image _iconOfflineBackground = null!;

    [Authored]
    private Image _buttonCloseBackground = null!;

    [Authored]
    private Image _iconOffline = null!;

    [Authored]
    private Image _iconClose = null!;

    [Authored]
    private Label _title = null!;

    [Authored]
    private Label _description = null!;

    [Authored]
    private LocalizedRichFont? _titleLocalizedRichFont;

    [Authored]
    private LocalizedRichFont? _descriptionLocalizedRichFont;

    [Authored]
    private Button _closeButton = null!;

    [Authored]
    private Box _rectTransform = null!;

    [Authored]
    private Group _canvasGroup = null!;

    [Authored]
    private float _tabletContentWidth = 355;

    [Authored]
    private float _titleMinHeight = 22;

    [Authored]
    private float _minimalHeight = 90;

    [Authored]
    private float _spaceBeforeTexts = 12;

    [Authored]
    private float _spaceBetweenTexts = 4;

    [Authored]
    private float _spaceAfterTexts = 12;

    /// <summary>
    /// Resting place of the visible toast. Both animations derive their positions from it.
    /// </summary>
    private Vector2 _startAnchoredPosition;
    private Tween? _sequence; // show or hide animation
    /// <summary>
    /// The state last asked for, set when PlayShow or PlayHide begins and not when its animation
    /// ends.
    /// </summary>
    private bool _isShown;

    /// <summary>
    /// The empty default overrides no colours, so OnApply leaves the template's colours alone if it
    /// runs before OnInit.
    /// </summary>
    protected ToastControllerSettings Settings { get; private set; } = new("", "", null, overrideColors: false);
    protected Ease EaseCurve { get; private set; } = Eases.Linear;

    public virtual void OnInit(ToastControllerSettings settings)
    {
        Settings = settings;
        EaseCurve = Eases.Bezier(0.64f, 0.04f, 0.35f, 1);
        if (_sequence is null)
            // Reads the position only the first time, because later the toast may be moving or hidden.
            _startAnchoredPosition = _rectTransform.Offset;
    }

    /// <summary>
    /// Pair each call with OnUnsubscribe, because a second subscription would run the close action
    /// twice per click.
    /// </summary>
    public virtual void OnSubscribe() => _closeButton.Clicked += OnCloseClick;

    public virtual void OnUnsubscribe() => _closeButton.Clicked -= OnCloseClick;

    /// <param name="onComplete">Called when the toast has appeared. Not called if it is hidden before.</param>
    public virtual void PlayShow(Action? onComplete, bool animate)
    {
        _isShown = true;
        Node.Active = true;
        ConfigureLayoutWidth();
        ConfigureText();
        ConfigureLayoutHeight();
        ConfigureTextArabic();
        ConfigureColors();
        // A hide animation that is still running would otherwise compete for the offset and
        // opacity.
        _sequence?.Stop();
        if (animate)
        {
            PlayTweens(
                _rectTransform.OffsetTo(_startAnchoredPosition, Duration).From(HiddenPosition),
                _canvasGroup.FadeTo(1, Duration).From(0f),
                onComplete
            );
            return;
        }
        _rectTransform.Offset = _startAnchoredPosition;
        _canvasGroup.Opacity = 1;
        onComplete?.Invoke();
    }

    /// <summary>
    /// Animated hiding starts from the current position and opacity, so a toast that is still
    /// appearing turns back without a jump. Without animation, onComplete runs before this method
    /// returns.
    /// </summary>
    public virtual void PlayHide(Action? onComplete, bool animate)
    {
        _isShown = false;
        _sequence?.Stop();
        if (animate)
        {
            PlayTweens(_rectTransform.OffsetTo(HiddenPosition, Duration), _canvasGroup.FadeTo(0, Duration), Hidden);
            return;
        }
        // The invisible toast goes back to its resting place, since OnInit reads the offset again
        // as long as no animation has ever been created.
        _rectTransform.Offset = _startAnchoredPosition;
        _canvasGroup.Opacity = 0;
        Hidden();

        void Hidden()
        {
            onComplete?.Invoke();
            if (!_isShown)
                Node.Active = false; // the callback may have shown the toast again
        }
    }

    public virtual void OnUnload() => _sequence?.Stop();

    public virtual void OnOrientationChanged()
    {
        ConfigureText();
        ConfigureLayoutWidth();
        ConfigureLayoutHeight();
        ConfigureTextArabic();
    }

    /// <summary>
    /// Writes the new texts into the Settings object passed to OnInit, so later layout passes use
    /// them too.
    /// </summary>
    public virtual void OnLanguageChange(string title, string description)
    {
        Settings.TitleText = title;
        Settings.DescriptionText = description;
        ConfigureText();
        ConfigureLayoutHeight();
        ConfigureTextArabic();
    }

    /// <summary>
    /// Sets the texts. First updates the fonts to the active language, because the height depends on them.
    /// </summary>
    protected virtual void ConfigureText()
    {
        _titleLocalizedRichFont?.StartNow();
        _descriptionLocalizedRichFont?.StartNow();
        // Restores the plain texts on every pass, so that ConfigureTextArabic does not process its
        // own earlier result.
        _title.Text = Settings.TitleText;
        _description.Text = Settings.DescriptionText;
    }

    protected virtual void ConfigureTextArabic()
    {
        // Also returns if there is no localization controller.
        if (LocalizationControllerBase.Instance?.Provider.IsArabic() != true)
            return;
        foreach (var label in (Label[])[_title, _description])
            if (label.Text.Length > 0)
                RichTextExt.FixArabicLines(label, true, null);
    }

    protected virtual void ConfigureLayoutWidth()
    {
        if (!ScreenUtils.IsTablet)
            return;
        _rectTransform.Anchors = new(new(0.5f, 1), new(0.5f, 1));
        // This sets the height as well as the width, so ConfigureLayoutHeight has to run
        // afterwards to replace the initial height.
        _rectTransform.ExtraSize = new(_tabletContentWidth, TabletHeight);
    }

    /// <summary>
    /// Stacks title and description from the top edge, with Y growing upwards, hence the negative
    /// offsets. With the default spacing, a title of 20 counts as 22; with a description of 18,
    /// needed is 12 + 22 + 4 + 18 + 12 = 68. The height becomes 90 and top 12 + 11 = 23, which puts
    /// the description at -49. If needed is 110, the card grows to 110 and top stays 12.
    /// </summary>
    protected virtual void ConfigureLayoutHeight()
    {
        var titleHeight = MathF.Max(_title.PreferredHeight, _titleMinHeight);
        var descriptionHeight = _description.PreferredHeight;
        var needed = _spaceBeforeTexts + titleHeight + _spaceBetweenTexts + descriptionHeight + _spaceAfterTexts;
        var height = MathF.Max(needed, _minimalHeight);
        var top = _spaceBeforeTexts + (height - needed) / 2; // centres short texts vertically
        _title.Box.Offset = _title.Box.Offset with { Y = -top };
        _title.Box.SetSize(Axis.Vertical, titleHeight);
        _description.Box.Offset = _description.Box.Offset with { Y = -(top + titleHeight + _spaceBetweenTexts) };
        _description.Box.SetSize(Axis.Vertical, descriptionHeight);
        _rectTransform.SetSize(Axis.Vertical, height);
    }

    protected virtual void ConfigureColors()
    {
        // Without override the images and labels are not touched and keep their present colours.
        if (!Settings.OverrideColors)
            return;
        _background.Color = Settings.BackgroundColor;
        _iconOfflineBackground.Color = Settings.BackgroundIconColor;
        _buttonCloseBackground.Color = Settings.CloseButtonBackgroundColor;
        _iconOffline.Color = Settings.IconOfflineColor;
        _iconClose.Color = Settings.CloseButtonCrossIconColor;
        _title.Color = Settings.TitleColor;
        _description.Color = Settings.DescriptionColor;
    }

    protected virtual void OnCloseClick() => Settings.OnClickEvent?.Invoke();

    protected override void OnApply()
    {
        // Has an effect only for settings that follow the theme. Colours given explicitly to the
        // constructor stay, and are just applied again.
        Settings.ReadTheme();
        ConfigureColors();
    }

    /// <summary>
    /// Lies 142 above the resting place: a resting Y of -20 gives 122.
    /// </summary>
    private Vector2 HiddenPosition => _startAnchoredPosition + new Vector2(0, AnimationOffset);

    /// <summary>
    /// Position and opacity change together on the same curve. Callers stop the old sequence first,
    /// because this overwrites the only reference to it.
    /// </summary>
    private void PlayTweens(Tween way, Tween fade, Action? onComplete) =>
        _sequence = new Sequence().Then(way.Ease(EaseCurve)).With(fade.Ease(EaseCurve)).OnDone(onComplete);
}
