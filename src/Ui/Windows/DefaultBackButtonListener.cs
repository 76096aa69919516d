using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Calls <see cref="BackClick"/> when the player presses Escape or the mouse's back button.</summary>
public sealed class DefaultBackButtonListener : Component, IBackButtonListener, IFrameHook
{
    public Action? BackClick { get; set; }

    void IFrameHook.OnFrame()
    {
        if (World.Input.BackPressed)
            BackClick?.Invoke();
    }
}
