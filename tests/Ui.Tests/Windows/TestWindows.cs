/*
 * Provides the small app that the window tests run. Begin builds a screen with a back key listener
 * and a WindowsManager, and stores the manager in a Journal that belongs to the world, from where
 * the static members of Stage read it. The windows write their callbacks to the log in the same
 * Journal, and the manager's WindowClosed event adds the "closed" entries. While a window has
 * input, ButtonActions ties its buttons to calls on the manager.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

/// <summary>
/// Sets up a manager with small windows whose buttons open each other, and logs what happens to them.
/// </summary>
internal sealed class Stage : IApp
{
    /// <summary>
    /// Looked up through the current world at each access, so the log belongs to the running test
    /// and is not carried over to the next one.
    /// </summary>
    public static List<string> Log => World.Current.Shared<Journal>().Lines;
    public static WindowsManager Manager => World.Current.Shared<Journal>().Manager;
    public static TestLanguage Language => World.Current.Shared<TestLanguage>();

    /// <summary>Windows that can be removed while the game runs, like those of a live event.</summary>
    public static UiSceneSettingsBase Feature =>
        World.Current.Assets.Load<UiSceneSettingsBase>("templates/windows/feature");

    public void Begin(World world)
    {
        var screen = new Box("Windows") { Anchors = Anchors.Fill };
        screen.Add<Canvas>();
        screen.Add<DefaultBackButtonListener>();
        var windows = screen.Add<WindowsManager>();
        windows.Initialize(Language, [world.Assets.Load<UiSceneSettingsBase>("templates/windows/own"), Feature]);
        // Comes from the manager and not from the window, so the log also shows when the event is
        // raised in relation to the window's own callbacks.
        windows.WindowClosed += window => Log.Add($"{window.ScreenId} closed");
        world.Shared<Journal>().Manager = windows;
    }

    private sealed class Journal
    {
        public readonly List<string> Lines = [];
        /// <summary>
        /// Null until Begin has finished, so Stage.Manager can be used only after the run has
        /// started.
        /// </summary>
        public WindowsManager Manager = null!;
    }
}

/// <summary>A language that tests can change at any time.</summary>
internal sealed class TestLanguage : ILocalizationListener
{
    private string _language = "en";

    public event LocalizationChangedDelegate? LocalizationChanged;

    public string GetLanguageCode() => _language;

    public string GetDefaultLanguageCode() => "en";

    public bool IsArabic() => _language == "ar";

    public void SetLanguage(string language)
    {
        // Set before the event is raised, so that a listener that asks for the language gets the
        // new one.
        _language = language;
        LocalizationChanged?.Invoke(language);
    }
}

public abstract class TestView : AbstractWindowView
{
    protected override void OnUnsubscribe() { }
}

public sealed class PlainView : TestView;

public sealed class SheetView : TestView;

public sealed class SecondSheetView : TestView;

public sealed class OneOffView : TestView;

public sealed class HastyView : TestView;

internal abstract class LoggingWindow<T> : AbstractWindowController<T>
    where T : AbstractWindowView
{
    /// <summary>
    /// The names of the classes are therefore part of the expected log: renaming Page changes "Page
    /// shown".
    /// </summary>
    public override string ScreenId => GetType().Name;

    /// <summary>
    /// Connecting here and disconnecting in OnUnsubscribe keeps the two in pairs. Without that, a
    /// window opened twice would run an action twice per click.
    /// </summary>
    protected override void OnSubscribe()
    {
        Note("on");
        ButtonActions.Connect(this, _manager);
    }

    protected override void OnUnsubscribe()
    {
        Note("off");
        ButtonActions.Disconnect(this);
    }

    protected override void AfterShow() => Note("shown");

    protected override void AfterHide() => Note("hidden");

    protected override void OnUnload() => Note("unloaded");

    protected override void OnViewChange(T oldView, T newView) => Note("turned");

    private void Note(string what) => Stage.Log.Add($"{ScreenId} {what}");
}

internal sealed class Page : LoggingWindow<PlainView>;

internal sealed class Sheet : LoggingWindow<SheetView>, IOpen<int>
{
    public int Value;

    /// <summary>
    /// Keeps the value, so that tests can tell whether a later Open has passed on another one.
    /// </summary>
    public void Open(int value) => Value = value;
}

internal sealed class SecondSheet : LoggingWindow<SecondSheetView>;

internal sealed class Once : LoggingWindow<OneOffView>;

/// <summary>Closes itself, each time at another moment after it was opened.</summary>
internal sealed class Hasty : LoggingWindow<HastyView>
{
    /// <summary>
    /// Counts how often the window got input. The remainder by 4 selects the callback that closes
    /// it: 0 AfterShow, 1 AfterHide, 2 OnUnsubscribe, 3 OnSubscribe. A new window has 0 and so
    /// tries to close as soon as it is shown.
    /// </summary>
    private int _lives;

    /// <summary>
    /// Replaces the logging of the base class, as AfterHide does, so "shown" and "hidden" do not
    /// appear in the log for this window.
    /// </summary>
    protected override void AfterShow() => CloseAt(0);

    protected override void AfterHide() => CloseAt(1);

    protected override void OnUnsubscribe()
    {
        base.OnUnsubscribe();
        CloseAt(2);
    }

    protected override void OnSubscribe()
    {
        base.OnSubscribe();
        CloseAt(3);
        // Raised after the check: with 3, the window goes back in this callback, and the next
        // opening counts as 4, which is remainder 0 again.
        _lives++;
    }

    private void CloseAt(int moment)
    {
        // Goes back only while this window is on top, because Back would otherwise close a
        // different one.
        if (_lives % 4 == moment && _manager.GetTop() == this)
            _manager.Back();
    }
}

/// <summary>A popup with an animation.</summary>
public sealed class PopupWindow : AbstractWindowViewController
{
    /// <summary>
    /// Differs from the class name, so the log and the failure messages say "Popup". The class does
    /// not derive from LoggingWindow and writes its entries itself.
    /// </summary>
    public override string ScreenId => "Popup";

    protected override void AfterShow() => Stage.Log.Add("Popup shown");

    protected override void AfterHide() => Stage.Log.Add("Popup hidden");

    protected override void OnSubscribe()
    {
        Stage.Log.Add("Popup on");
        ButtonActions.Connect(this, _manager);
    }

    protected override void OnUnsubscribe()
    {
        Stage.Log.Add("Popup off");
        ButtonActions.Disconnect(this);
    }
}

/// <summary>Actions for the buttons of all test windows, by the buttons' names.</summary>
internal static class ButtonActions
{
    /// <summary>
    /// The keys must match the names of the button nodes in the window templates. A click on a
    /// button with another name throws a KeyNotFoundException.
    /// </summary>
    private static readonly Dictionary<string, Action<IWindowsManager>> _actions = new()
    {
        ["Page"] = manager => manager.Open<Page>(),
        ["Slide"] = manager =>
            manager.Open<Once>(
                new KivoTransitionWithFading(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft)
            ),
        ["Sheet"] = manager =>
            manager.Open<Sheet, int>(
                1,
                new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New),
                isPopup: true
            ),
        ["Turn page"] = manager =>
            manager.Open<SecondSheet>(new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.Change)),
        ["Popup"] = manager => manager.Open<PopupWindow>(isPopup: true),
        ["Hasty"] = manager => manager.Open<Hasty>(),
        ["Back"] = manager => manager.Back(),
        ["Slide back"] = manager =>
            manager.Back(
                new KivoTransitionWithFading(KivoTransitionType.Back, KivoTransitionDirection.FromLeftToRight)
            ),
    };

    public static void Connect(IWindowController window, IWindowsManager manager)
    {
        foreach (var button in ButtonsOf(window))
        {
            button.Clicked += () =>
            {
                // Checked at every click, so a tap that reaches a covered window, or one without
                // input, fails the test in any test that taps.
                Assert.Same(window, manager.GetTop());
                Assert.True(window.IsSubscribed);
                _actions[button.Node.Name](manager);
            };
        }
    }

    public static void Disconnect(IWindowController window)
    {
        // Removes all click listeners of the button, not just those added by Connect.
        foreach (var button in ButtonsOf(window))
            button.RemoveClickListeners();
    }

    private static IEnumerable<Button> ButtonsOf(IWindowController window) => window.GetView()!.AllBelow<Button>();
}

public sealed class SlowMotion : Component, IShowAnimation, IHideAnimation
{
    public void PlayShow(Action showLogic, Action? onComplete)
    {
        // Runs first, so that the content is visible while it grows from 0.8 to full size within
        // 0.2 seconds.
        showLogic();
        Box.Find("Content")!.ScaleTo(1, 0.2f).From(0.8f).Finally(() => onComplete?.Invoke());
    }

    /// <summary>
    /// The reverse of PlayShow: the window shrinks while it is visible and is hidden afterwards.
    /// </summary>
    public void PlayHide(Action hideLogic, Action? onComplete) =>
        Box.Find("Content")!
            .ScaleTo(0.8f, 0.2f)
            .Finally(() =>
            {
                hideLogic();
                // Restored after hiding, so that the jump back to full size is not seen and the
                // next opening does not start with small content.
                Box.Find("Content")!.Scale = System.Numerics.Vector2.One;
                onComplete?.Invoke();
            });
}
