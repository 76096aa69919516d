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

    /// <summary>The window's controller, made anew if it was unloaded.</summary>
    public IWindowController GetCurrentOrNew() => Controller ??=
        factory.GetController(ControllerType) ?? throw new InvalidOperationException($"{ControllerType.Name} cannot be made again");

    public Box? View => GetCurrentOrNew().GetView();
}
