using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

/// <summary>Small windows whose buttons open each other, a manager that shows them, and a diary of what happens to them.</summary>
internal sealed class Stage : IApp
{
    public static List<string> Log => World.Current.Shared<Journal>().Lines;
    public static WindowsManager Manager => World.Current.Shared<Journal>().Manager;
    public static Reader Reader => World.Current.Shared<Reader>();

    /// <summary>Windows that can leave while the game goes on, as those of a live event do.</summary>
    public static UiSceneSettingsBase Feature => World.Current.Assets.Load<UiSceneSettingsBase>("templates/windows/feature");

    public void Begin(World world)
    {
        var screen = new Box("Windows") { Anchors = Anchors.Fill };
        screen.Add<Canvas>();
        screen.Add<DefaultBackButtonListener>();
        var windows = screen.Add<WindowsManager>();
        windows.Initialize(Reader, [world.Assets.Load<UiSceneSettingsBase>("templates/windows/own"), Feature]);
        windows.WindowClosed += window => Log.Add($"{window.ScreenId} closed");
        world.Shared<Journal>().Manager = windows;
    }

    private sealed class Journal
    {
        public readonly List<string> Lines = [];
        public WindowsManager Manager = null!;
    }
}

/// <summary>Someone who may change the language at any time.</summary>
internal sealed class Reader : ILocalizationListener
{
    private string _language = "en";

    public event LocalizationChangedDelegate? LocalizationChanged;

    public string GetLanguageCode() => _language;
    public string GetDefaultLanguageCode() => "en";
    public bool IsArabic() => _language == "ar";

    public void Reads(string language)
    {
        _language = language;
        LocalizationChanged?.Invoke(language);
    }
}

public abstract class TestView : AbstractWindowView { protected override void OnUnsubscribe() { } }
public sealed class PlainView : TestView;
public sealed class SheetView : TestView;
public sealed class SecondSheetView : TestView;
public sealed class OneOffView : TestView;
public sealed class HastyView : TestView;

internal abstract class Noting<T> : AbstractWindowController<T> where T : AbstractWindowView
{
    public override string ScreenId => GetType().Name;

    protected override void OnSubscribe()
    {
        Note("on");
        Doors.Connect(this, _manager);
    }

    protected override void OnUnsubscribe()
    {
        Note("off");
        Doors.Disconnect(this);
    }

    protected override void AfterShow() => Note("shown");
    protected override void AfterHide() => Note("hidden");
    protected override void OnUnload() => Note("unloaded");
    protected override void OnViewChange(T oldView, T newView) => Note("turned");
    private void Note(string what) => Stage.Log.Add($"{ScreenId} {what}");
}

internal sealed class Page : Noting<PlainView>;
internal sealed class Sheet : Noting<SheetView>, IOpen<int> { public int Value; public void Open(int value) => Value = value; }
internal sealed class SecondSheet : Noting<SecondSheetView>;
internal sealed class Once : Noting<OneOffView>;

/// <summary>Closes itself, each time at another moment of its short life.</summary>
internal sealed class Hasty : Noting<HastyView>
{
    private int _lives;

    protected override void AfterShow() => LeaveAt(0);
    protected override void AfterHide() => LeaveAt(1);
    protected override void OnUnsubscribe() { base.OnUnsubscribe(); LeaveAt(2); }
    protected override void OnSubscribe() { base.OnSubscribe(); LeaveAt(3); _lives++; }
    private void LeaveAt(int moment) { if (_lives % 4 == moment && _manager.GetTop() == this) _manager.Back(); }
}

/// <summary>A popup whose appearance takes time.</summary>
public sealed class PopupWindow : AbstractWindowViewController
{
    public override string ScreenId => "Popup";
    protected override void AfterShow() => Stage.Log.Add("Popup shown");
    protected override void AfterHide() => Stage.Log.Add("Popup hidden");

    protected override void OnSubscribe()
    {
        Stage.Log.Add("Popup on");
        Doors.Connect(this, _manager);
    }

    protected override void OnUnsubscribe()
    {
        Stage.Log.Add("Popup off");
        Doors.Disconnect(this);
    }
}

/// <summary>What the buttons of every test window do, by their names.</summary>
internal static class Doors
{
    private static readonly Dictionary<string, Action<IWindowsManager>> _doors = new()
    {
        ["Page"] = manager => manager.Open<Page>(),
        ["Slide"] = manager => manager.Open<Once>(new KivoTransitionWithFading(KivoTransitionType.Forward, KivoTransitionDirection.FromRightToLeft)),
        ["Sheet"] = manager => manager.Open<Sheet, int>(1, new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.New), isPopup: true),
        ["Turn page"] = manager => manager.Open<SecondSheet>(new ModalWindowTransition(KivoTransitionType.Forward, ModalOpenType.Change)),
        ["Popup"] = manager => manager.Open<PopupWindow>(isPopup: true),
        ["Hasty"] = manager => manager.Open<Hasty>(),
        ["Back"] = manager => manager.Back(),
        ["Slide back"] = manager => manager.Back(new KivoTransitionWithFading(KivoTransitionType.Back, KivoTransitionDirection.FromLeftToRight)),
    };

    public static void Connect(IWindowController window, IWindowsManager manager)
    {
        foreach (var button in Of(window))
        {
            button.Clicked += () =>
            {
                Assert.Same(window, manager.GetTop());
                Assert.True(window.IsSubscribed);
                _doors[button.Node.Name](manager);
            };
        }
    }

    public static void Disconnect(IWindowController window)
    {
        foreach (var button in Of(window)) button.ClearClicked();
    }

    private static IEnumerable<Button> Of(IWindowController window) => window.GetView()!.AllBelow<Button>();
}

public sealed class SlowMotion : Component, IShowAnimation, IHideAnimation
{
    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        Box.Find("Content")!.ScaleTo(1, 0.2f).From(0.8f).OnEnd(() => onComplete?.Invoke());
    }

    public void PlayHide(Action hideLogic, Action? onComplete) => Box.Find("Content")!.ScaleTo(0.8f, 0.2f).OnEnd(() =>
    {
        hideLogic();
        Box.Find("Content")!.Scale = System.Numerics.Vector2.One;
        onComplete?.Invoke();
    });
}
