using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>An entry for one open window in the stack. Several entries can have the same controller.</summary>
internal sealed class NavigationObject(IControllersFactory factory, IWindowController controller, bool isPopup)
{
    /// <summary>Whether the window below stays visible.</summary>
    public bool IsPopup { get; } = isPopup;

    public Type ControllerType { get; } = controller.GetType();

    /// <summary>The window's controller. Null if the window was unloaded while another one covered it.</summary>
    public IWindowController? Controller { get; set; } = controller;

    /// <summary>Whether the window's own code threw an exception while it was being shown.</summary>
    public bool HasFailed { get; set; }

    public Box? View => Controller?.GetView();

    /// <summary>
    /// Returns the window's controller. Creates it again if it was unloaded or its view was destroyed.
    /// </summary>
    public IWindowController GetCurrentOrNew()
    {
        if (Controller is null || Controller.IsLost())
            Controller = factory.GetController(ControllerType)
                ?? throw new InvalidOperationException($"{ControllerType.Name} cannot be created again");
        return Controller;
    }

    /// <summary>
    /// Returns whether the window can be shown again. If its template is no longer in any catalogue, this is logged.
    /// </summary>
    public bool CanBeShownAgain()
    {
        try
        {
            return GetCurrentOrNew() is not null;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
    }
}

internal static class WindowControllerExtensions
{
    /// <summary>
    /// Returns whether the view was destroyed by other code than the manager. Such a window has to be created again.
    /// </summary>
    public static bool IsLost(this IWindowController window) => window.GetView() is { Alive: false };
}
