using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

/// <summary>Small windows that write down what happens to them, and a manager that opens them.</summary>
internal sealed class Stage : IApp
{
    public static List<string> Log => World.Current.Shared<Journal>().Lines;
    public static WindowsManager Manager => World.Current.Shared<Journal>().Manager;

    public void Begin(World world)
    {
        var root = new Box("Screen");
        root.Add<Canvas>();
        var templates = new Box("Templates", root) { Active = false };
        var settings = new UiSceneSettings();
        foreach (var device in (DeviceTemplates[])[settings.Phone, settings.Tablet])
        {
            device.Windows.Add(View<PlainView>(templates));
            device.Windows.Add(View<SheetView>(templates));
            device.Windows.Add(View<PageView>(templates));
            device.Windows.Add(View<OneOffView>(templates));
            device.ViewControllers.Add(View<PopupWindow>(templates));
        }
        settings.Tablet.Windows.Insert(0, View<PlainView>(templates, KivoScreenOrientation.Landscape));

        var manager = new Box("Windows", root);
        manager.Fill();
        var windows = manager.Add<WindowsManager>();
        manager.Add<DefaultBackButtonListener>();
        windows.Initialize(null, [settings]);
        windows.WindowClosed += window => Log.Add($"{window.ScreenId} closed");
        world.Shared<Journal>().Manager = windows;
    }

    private static T View<T>(Node templates, KivoScreenOrientation orientation = KivoScreenOrientation.Everything) where T : Component, new()
    {
        var box = new Box(typeof(T).Name, templates);
        box.Fill();
        box.Add<TouchGate>();
        box.Add<Image>().TakesTouches = true;
        if (typeof(T) == typeof(PopupWindow)) box.Add<SlowMotion>();
        if (typeof(T) == typeof(SheetView)) box.Add<Group>();
        var view = box.Add<T>();
        if (view is AbstractWindowView window) window.Orientation = orientation;
        return view;
    }

    private sealed class Journal
    {
        public readonly List<string> Lines = [];
        public WindowsManager Manager = null!;
    }
}

internal class PlainView : AbstractWindowView { protected override void OnUnsubscribe() { } }
internal sealed class SheetView : PlainView;
internal sealed class PageView : PlainView;
internal sealed class OneOffView : PlainView { public override bool IsOneOff => true; }

internal abstract class Noting<T> : AbstractWindowController<T> where T : AbstractWindowView
{
    public override string ScreenId => GetType().Name;
    protected override void OnSubscribe() => Note("on");
    protected override void OnUnsubscribe() => Note("off");
    protected override void AfterShow() => Note("shown");
    protected override void AfterHide() => Note("hidden");
    protected override void OnUnload() => Note("unloaded");
    protected override void OnViewChange(T oldView, T newView) => Note("turned");
    private void Note(string what) => Stage.Log.Add($"{ScreenId} {what}");
}

internal sealed class A : Noting<PlainView>;
internal sealed class B : Noting<SheetView>, IOpen<int> { public int Value; public void Open(int value) => Value = value; }
internal sealed class C : Noting<PageView>;
internal sealed class Once : Noting<OneOffView>;

/// <summary>A popup whose appearance takes time.</summary>
internal sealed class PopupWindow : AbstractWindowViewController
{
    public override string ScreenId => "Popup";
    protected override void AfterShow() => Stage.Log.Add("Popup shown");
    protected override void AfterHide() => Stage.Log.Add("Popup hidden");
    protected override void OnSubscribe() => Stage.Log.Add("Popup on");
    protected override void OnUnsubscribe() => Stage.Log.Add("Popup off");
}

internal sealed class SlowMotion : Component, IShowAnimation, IHideAnimation
{
    public void PlayShow(Action showLogic, Action? onComplete)
    {
        showLogic();
        Box.ScaleTo(1, 0.2f).From(0.8f).OnEnd(() => onComplete?.Invoke());
    }

    public void PlayHide(Action hideLogic, Action? onComplete) => Box.ScaleTo(0.8f, 0.2f).OnEnd(() =>
    {
        hideLogic();
        onComplete?.Invoke();
    });
}
