using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>A block of content inside a window, such as what a tab shows. The window tells it of its own life.</summary>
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
