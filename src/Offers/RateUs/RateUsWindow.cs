/*
 * Asks the player for a rating and passes the answer to the callback in the settings. The
 * controller's Open stores those settings and gives the view its texts, fonts and sorting order;
 * OnSubscribe then connects the two buttons. Either button ends in Answer, which runs the matching
 * callback with the placement from the settings. The view holds the authored parts and follows
 * theme changes while it is active.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>The window with the rating question. Only an answer closes it.</summary>
public sealed class RateUsWindowController : AbstractWindowController<RateUsWindowView>, IOpen<RateUsWindowSettings>
{
    private const string ClickSound = "rate_us_click";
    /// <summary>
    /// Set by Open. The button handlers read it, so Open has to run before a button can be pressed.
    /// </summary>
    private RateUsWindowSettings _settings = null!;

    public override string ScreenId => "rate_us";

    public void Open(RateUsWindowSettings value)
    {
        _settings = value;
        var facade = value.LocalizationFacade;
        _localization = facade.LocalizationListener;
        _view.SetLocalization(facade.CurrentController, facade.CurrentFontsController);
        _view.SetSortingOrder(value.SortingOrder);
    }

    protected override void OnSubscribe()
    {
        _view.Subscribe(OnYes, OnNo);
        // The empty handler makes going back do nothing, so the player cannot skip the question
        // that way. OnUnsubscribe clears it, so that it does not stay with the manager after this
        // window stops listening.
        _manager.OnEscape = static () => { };
    }

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        _manager.OnEscape = null;
    }

    private void OnYes() => Answer(_settings.OnYes);

    private void OnNo() => Answer(_settings.OnNo);

    private void Answer(Action<RateUsAnalytics.Placement> answer)
    {
        answer(_settings.Placement);
        PlaybackController.PlaySound(ClickSound);
    }
}

/// <summary>
/// View of the rating question. It is created again for each question, because its texts and fonts can come from
/// different sources.
/// </summary>
public sealed class RateUsWindowView : AbstractWindowView
{
    private const string PressedNoButtonColorKey = "image_button_no_pressed";

    [Authored]
    private Canvas _canvas = null!;

    [Authored]
    private Button _yesButton = null!;

    [Authored]
    private Button _noButton = null!;

    [Authored]
    private RateUsLocalizedRichTextField _titleTextField = null!;

    [Authored]
    private RateUsLocalizedRichTextField _descriptionTextField = null!;

    [Authored]
    private RateUsLocalizedRichTextField _yesButtonTextField = null!;

    [Authored]
    private RateUsLocalizedRichTextField _noButtonTextField = null!;

    public void Subscribe(Action onYes, Action onNo)
    {
        _yesButton.Clicked += onYes;
        _noButton.Clicked += onNo;
    }

    public void SetLocalization(LocalizationControllerBase texts, RichFontsControllerBase? fonts)
    {
        foreach (var field in new[] { _titleTextField, _descriptionTextField, _yesButtonTextField, _noButtonTextField })
            field.SetLocalization(texts, fonts);
    }

    public void SetSortingOrder(int order)
    {
        // Zero means that the caller has no wish, and the canvas keeps its authored order. With 5,
        // for example, it is drawn in the UI layer at order 5.
        if (order != 0)
            _canvas.Order = new(DrawLayer.UI, order);
    }

    protected override void OnUnsubscribe()
    {
        _yesButton.RemoveClickListeners();
        _noButton.RemoveClickListeners();
    }

    protected override void OnActivated()
    {
        ThemeManager.OnThemeChanged += OnThemeChanged;
        // The event reports only later changes, so the current theme's colour is applied here once
        // by hand.
        OnThemeChanged();
    }

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= OnThemeChanged;

    private void OnThemeChanged()
    {
        // If the theme has no colour for this key, the button keeps its present tint.
        if (ThemeManager.GetColorStatic(PressedNoButtonColorKey, out var pressed))
            _noButton.SetTint(ButtonState.Pressed, pressed);
    }
}
