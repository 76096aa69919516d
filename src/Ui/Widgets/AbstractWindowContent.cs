using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Base class for a part of a window, such as the content of a tab. The window calls these methods when its own state
/// changes.
/// </summary>
public abstract class AbstractWindowContent : Component
{
    public abstract void OnInit(object? data);
    public abstract void OnSubscribe();
    public abstract void OnUnsubscribe();
    public abstract void ShowLogic();
    public abstract void HideLogic();
    public abstract void OnUnload();
    public abstract void OnOrientationChanged();
}
