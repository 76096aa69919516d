using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Escape, or the mouse's back button, while this manager's windows are there.</summary>
public sealed class DefaultBackButtonListener : Component, IBackButtonListener, IFrameHook
{
    public Action? BackClick { get; set; }

    void IFrameHook.OnFrame()
    {
        if (World.Input.BackPressed) BackClick?.Invoke();
    }
}
