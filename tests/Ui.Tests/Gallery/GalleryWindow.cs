/*
 * Connects the widgets of the gallery with a list of events that tests can read, and opens the
 * sample windows from its buttons. Widgets get their content once in OnInit, while click handlers
 * are added in OnSubscribe and removed in OnUnsubscribe. The toast is no window: it is created on
 * first use, kept in a field and shown or hidden from here. The popup with pages records its steps
 * in a list of its own.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

/// <summary>
/// Shows every widget on one screen, for tests and as a sample for designers. Its buttons open the different windows
/// above a screen.
/// </summary>
public sealed class GalleryWindow : AbstractWindowViewController
{
    /// <summary>
    /// The authored fields are filled from the template, under their names without the underscore.
    /// Renaming one means changing the template too.
    /// </summary>
    [Authored]
    private Button _popup = null!;

    [Authored]
    private Button _toast = null!;

    [Authored]
    private Button _loading = null!;

    [Authored]
    private Button _pages = null!;

    [Authored]
    private Button _sheet = null!;

    [Authored]
    private SegmentedControlsV2 _segments = null!;

    [Authored]
    private KivoToggle _sound = null!;

    [Authored]
    private TabBarController _tabs = null!;

    [Authored]
    private Node _toasts = null!;
    /// <summary>
    /// Null until the toast is first toggled. Afterwards the same instance is kept, even while it
    /// is hidden.
    /// </summary>
    private ToastController? _shownToast;

    public override string ScreenId => "gallery";

    /// <summary>Events of the widgets, in their order.</summary>
    public List<string> Events { get; } = [];

    protected override void OnInit()
    {
        SegmentedControlsSetupItemV2[] levels = [new("Easy"), new("Medium", "2"), new("Hard")];
        _segments.Init(new(levels, index =>
            {
                Events.Add($"segment {index}");
                // The tapped segment is selected by this callback, after the event is recorded.
                _segments.SelectControl(index, animated: true);
            }));
        // Set before subscribing, so that the start value cannot appear among the events.
        _sound.SetStartValue(true);
        _sound.Subscribe(isOn => Events.Add($"switch {isOn}"));
        _tabs.SetButtons([TabBarButtonType.Main, TabBarButtonType.DailyChallenge], TabBarButtonType.Main);
    }

    /// <summary>
    /// Every handler added here needs its counterpart in OnUnsubscribe. Otherwise a window that
    /// gets its input back would react twice to one tap.
    /// </summary>
    protected override void OnSubscribe()
    {
        _popup.Clicked += OpenPopup;
        _toast.Clicked += ToggleToast;
        _loading.Clicked += OpenLoading;
        _pages.Clicked += OpenPages;
        _sheet.Clicked += OpenSheet;
        _tabs.Subscribe(type => Events.Add($"tab {type}"), () => Events.Add("tab sound"));
    }

    protected override void OnUnsubscribe()
    {
        _popup.RemoveClickListeners();
        _toast.RemoveClickListeners();
        _loading.RemoveClickListeners();
        _pages.RemoveClickListeners();
        _sheet.RemoveClickListeners();
        _tabs.Unsubscribe();
    }

    protected override void AfterShow() => _tabs.Show();

    protected override void OnOrientationChanged(KivoScreenOrientation orientation)
    {
        base.OnOrientationChanged(orientation);
        // The toast is not opened through the manager, so the gallery passes the turn on to it, if
        // it exists.
        _shownToast?.OnOrientationChanged();
    }

    public void OpenPopup() =>
        _manager.Open<KivoPopupController, KivoPopupData>(
            new(
                "offline_title",
                "offline_description",
                "offline_popup",
                new("common_try_again", () => _manager.Back()),
                new("common_cancel", () => _manager.Back())
            ),
            isPopup: true
        );

    private void OpenLoading() => _manager.Open<LoadingScreen, Action?>(() => Events.Add("loading closed"));

    /// <summary>
    /// Opens the same window class as OpenLoading, but with a modal transition. The different event
    /// text tells which of the two was closed.
    /// </summary>
    private void OpenSheet() =>
        _manager.Open<LoadingScreen, Action?>(
            () => Events.Add("sheet closed"),
            new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New)
        );

    private void OpenPages()
    {
        // All three pages share this one loaded node and differ only by their ids.
        var page = new Asset<Node>(World.Assets.Load<Node>("gallery/sample-page"));
        _manager.Open<SamplePages, PagesSettings>(
            new()
            {
                Pages = new()
                {
                    Pages =
                    [
                        new() { Id = 1, Page = page },
                        new() { Id = 2, Page = page },
                        new() { Id = 3, Page = page },
                    ],
                },
            },
            isPopup: true
        );
    }

    /// <summary>
    /// The first call creates the toast, makes it inactive and therefore goes on to show it. The
    /// second call finds it active and hides it, and the third shows the same instance again. The
    /// events are added by the callbacks given to the toast.
    /// </summary>
    public void ToggleToast()
    {
        if (_shownToast is null)
        {
            _shownToast = World.Assets.Load<ToastController>("widgets/toast").Copy(_toasts);
            // The toast receives this method as its own action, so using that action while it is
            // visible hides it.
            _shownToast.OnInit(
                new(Text("offline_title"), Text("offline_description"), ToggleToast, overrideColors: true)
            );
            _shownToast.OnSubscribe();
            _shownToast.Node.Active = false;
        }
        if (_shownToast.Node.Active)
            _shownToast.PlayHide(() => Events.Add("toast gone"), animate: true);
        else
            _shownToast.PlayShow(() => Events.Add("toast there"), animate: true);

        // The toast is given finished text instead of a key, so the Arabic letters have to be
        // prepared here. This happens once, when the toast is created.
        static string Text(string key)
        {
            var texts = LocalizationControllerBase.Instance!;
            return texts.IsArabic() ? ArabicSupport.Fix(texts.GetValueByKey(key)) : texts.GetValueByKey(key);
        }
    }
}

/// <summary>A popup with pages, as features use it.</summary>
public sealed class SamplePages : SlidedPopUpVc<PagesSettings>
{
    public override string ScreenId => "sample_pages";
    public List<string> Steps { get; } = [];

    protected override void RequestButtonSound() => PlaybackController.PlaySound("tap");

    /// <summary>
    /// Turns the arguments round to read in the order of movement: step 2 reached from step 1 is
    /// stored as "1 to 2".
    /// </summary>
    protected override void SendOnBoardingStep(int step, int fromStep) => Steps.Add($"{fromStep} to {step}");
}
