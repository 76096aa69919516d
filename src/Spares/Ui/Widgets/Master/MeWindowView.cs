/*
 * Keeps the visual side of the window and leaves the choice of element to its caller, which passes
 * in models and callbacks. Configure has to run first, because it stores the layout and creates
 * the tab bar that OnSubscribe and OnUnsubscribe use. SpawnControl and SpawnContent then copy
 * templates into the two panes and record the copies in the model. LayOut places the panes at
 * once, while SlideContent animates the details pane; both work on the same offset and share
 * _slide. Showing and hiding run through Fade, which covers the window with an image.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Shows the list with the details beside it on tablets. On phones the details slide over the list. The templates
/// define the heights of the elements and how the list scrolls.
/// </summary>
public sealed class MeWindowView : AbstractWindowView, IShowAnimation, IHideAnimation
{
    private const float ShowHideAnimationDuration = 0.3f;

    [Authored]
    private Canvas _canvas = null!;

    [Authored]
    private Box _tabBarContainer = null!;

    [Authored]
    private Box _controlsPane = null!;

    [Authored]
    private Box _controlsParent = null!;

    [Authored]
    private Box _contentPane = null!;

    [Authored]
    private Box _contentParent = null!;

    [Authored]
    private LocalizedRichTextField _contentHeaderTextField = null!;

    [Authored]
    private Button _contentBackButton = null!;

    [Authored]
    private Node _contentHeaderSeparator = null!;

    [Authored]
    private Node _verticalSeparator = null!;

    [Authored]
    private Node _toastParent = null!;

    [Authored]
    private Image _fadeImage = null!;

    private MeWindowLayoutSettings _layout = new();
    private ToastController? _toastTemplate;
    private ToastController? _toast;
    private Tween? _slide;
    private Tween? _fade;

    internal TabBarController TabBar { get; private set; } = null!;

    /// <summary>
    /// The toast is copied from its template at the first access and then kept. It stays null if no
    /// template was configured. Code that only cleans up uses the field instead, so that it doesn't
    /// create a toast just to hide it.
    /// </summary>
    internal ToastController? ToastInstance
    {
        get
        {
            if (_toast is not null || _toastTemplate is null)
                return _toast;
            _toast = _toastTemplate.Copy(_toastParent);
            _toast.Node.Active = false;
            return _toast;
        }
    }

    internal void Configure(MeWindowSettings settings)
    {
        _layout = settings.LayoutSettings;
        _toastTemplate = settings.ToastTemplate;
        if (_layout.OverrideSorting)
            _canvas.Order = new(_layout.SortingOrder);
        // A second call keeps the existing tab bar, so a different template has no effect by then.
        TabBar ??= settings.TabBarTemplate.Copy(_tabBarContainer);
        TabBar.Node.Active = true;
    }

    internal void OnSubscribe(IMeWindowAppStateSender app, Action onContentBack)
    {
        TabBar.Subscribe(app.OnTabBarClick, app.OnClickSound);
        _contentBackButton.Clicked += onContentBack;
    }

    protected override void OnUnsubscribe()
    {
        TabBar.Unsubscribe();
        _contentBackButton.RemoveClickListeners();
        _toast?.OnUnsubscribe();
    }

    internal void SpawnControl(MeWindowElementModel model)
    {
        model.SpawnedControl = model.Settings.ControlTemplate.Copy(_controlsParent);
        model.SpawnedControl.Node.Active = true;
        model.SpawnedControl.Initialize(model);
    }

    /// <returns>False if the element has no details.</returns>
    internal bool SpawnContent(MeWindowElementModel model)
    {
        // Details that already exist are kept, and the template function isn't asked again.
        if (model.SpawnedContent is not null)
            return true;
        if (model.Settings.GetContentTemplateFunc?.Invoke(model) is not { } template)
            return false;
        model.SpawnedContent = template.Copy(_contentParent);
        model.SpawnedContent.OnInit(model.Settings.ContentSettings);
        model.SpawnedContent.Box.FillParent();
        return true;
    }

    /// <summary>Divides the screen between list and details. On phones, closed details are moved out of view.</summary>
    internal void LayOut(MeWindowElementModel? selected)
    {
        var (isTablet, isLandscape) = (ScreenUtils.IsTablet, ScreenUtils.IsLandscape);
        // A running slide is ended first, because it drives the same offset that is set below.
        _slide?.Finish();
        // The list takes this part of the width and the details the rest: with 0.313, the list
        // covers 0 to 0.313 and the details 0.313 to 1. On phones the share is 1 and both panes
        // cover the full width.
        var share =
            !isTablet ? 1
            : isLandscape ? _layout.TabletLandscapeScreenPartControls
            : _layout.TabletPortraitScreenPartControls;
        _controlsPane.Anchors = new(new(0, 0), new(share, 1));
        _contentPane.Anchors = new(new(isTablet ? share : 0, 0), new(1, 1));
        // The width is read after the list's anchors are set, since it depends on them. On a phone
        // 400 wide with nothing selected, the details are moved 400 to the right.
        _contentPane.Offset = new(isTablet || selected is not null ? 0 : _controlsPane.Size.X, 0);
        _verticalSeparator.Active = isTablet;
        _contentBackButton.Node.Active = !isTablet;

        // Custom padding counts only if OverridePadding is set. A custom value of 0 then replaces
        // the default too, because the fallback is used only for null.
        var own = selected?.Settings.CustomContentPadding is { OverridePadding: true } padding ? padding : null;
        var side =
            !isTablet ? own?.PhoneValue ?? _layout.PhonesDefaultPaddingContent
            : isLandscape ? own?.TabletLandscapeValue ?? _layout.TabletLandscapeDefaultPaddingContent
            : own?.TabletPortraitValue ?? _layout.TabletPortraitDefaultPaddingContent;
        _contentParent.Insets = _contentParent.Insets with { Left = side, Right = side };
    }

    internal void ShowHeader(MeWindowElementSettingsBase? settings)
    {
        // The title is hidden both without settings and with an empty key, whereas the separator
        // stays visible without settings.
        _contentHeaderTextField.Node.Active = settings is { LocalizationKeyContentTitle.Length: > 0 };
        _contentHeaderTextField.KeyProperty = settings?.LocalizationKeyContentTitle ?? "";
        _contentHeaderSeparator.Active = settings?.ShowContentHeaderSeparator ?? true;
    }

    /// <summary>Slides the details in or out. Only for phones.</summary>
    /// <returns>False if the previous animation is still running. Nothing happens then.</returns>
    internal bool SlideContent(bool comesIn, Action onComplete)
    {
        // When this returns false, onComplete is not called for the refused request.
        if (_slide is { Active: true })
            return false;
        var away = _controlsPane.Size.X;
        _contentPane.Offset = new(comesIn ? away : 0, 0);
        _slide = _contentPane
            .OffsetXTo(comesIn ? 0 : away, ShowHideAnimationDuration)
            .Ease(AnimationUtils.DefaultCurve)
            .RealTime()
            .OnDone(onComplete);
        return true;
    }

    protected override void HideLogic(Action? onComplete)
    {
        _slide?.Finish();
        _toast?.PlayHide(null, animate: false);
        base.HideLogic(onComplete);
    }

    protected override void OnUnload() => _toast?.OnUnload();

    void IShowAnimation.PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        Fade(from: 1, to: 0, onComplete);
    }

    /// <summary>
    /// The hide logic waits until the image covers the window, while PlayShow runs its logic first
    /// and uncovers the window afterwards.
    /// </summary>
    void IHideAnimation.PlayHide(Action hideLogic, Action? onComplete) => Fade(from: 0, to: 1, () =>
        {
            hideLogic();
            onComplete?.Invoke();
        });

    /// <summary>Fades the window from or to a plain colour.</summary>
    private void Fade(float from, float to, Action? done)
    {
        // The earlier fade is ended before the image is switched on, because its callback switches
        // the image off.
        _fade?.Finish();
        _fadeImage.Node.Active = true;
        _fadeImage.Tint = Color.White.WithAlpha(from);
        // Without fade animation the duration is 0, so the same callback still hides the image and
        // calls done.
        _fade = _fadeImage
            .TintTo(Color.White.WithAlpha(to), _layout.IsFadeAnimation ? _layout.FadeAnimationDuration : 0)
            .Ease(_layout.FadeAnimationEase)
            .Finally(() =>
            {
                _fadeImage.Node.Active = false;
                done?.Invoke();
            });
    }
}
