using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>One open window in the stack. The same controller can stand in several entries.</summary>
internal sealed class NavigationObject(IControllersFactory factory, IWindowController controller, bool isPopup)
{
    /// <summary>The window below it stays visible.</summary>
    public bool IsPopup { get; } = isPopup;

    public Type ControllerType { get; } = controller.GetType();

    /// <summary>Null after a one-off window was unloaded while another one covered it.</summary>
    public IWindowController? Controller { get; set; } = controller;

    /// <summary>Its own code has thrown while it was being shown.</summary>
    public bool HasFailed { get; set; }

    public Box? View => Controller?.GetView();

    /// <summary>The window's controller, made anew if it was unloaded or its view destroyed.</summary>
    public IWindowController GetCurrentOrNew()
    {
        if (Controller is null || Controller.IsLost())
            Controller = factory.GetController(ControllerType) ?? throw new InvalidOperationException($"{ControllerType.Name} cannot be made again");
        return Controller;
    }

    /// <summary>False if the catalogue that had the window's template has gone; the log says so then.</summary>
    public bool CanBeShownAgain()
    {
        try { return GetCurrentOrNew() is not null; }
        catch (InvalidOperationException) { return false; }
    }
}

internal static class WindowControllerExtensions
{
    /// <summary>Somebody destroyed the view without asking the manager. Such a window can only be made anew.</summary>
    public static bool IsLost(this IWindowController window) => window.GetView() is { Alive: false };
}
