using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Board;

/// <summary>Covers the game scene until everything in it has its place, and again before the player leaves.</summary>
public sealed class FadeAnimation : Component, IDisposable
{
    private const float Seconds = 0.1f;

    [Authored] private Image _fade = null!;
    private IWindowsManager? _windowsManager;

    public void Init(IWindowsManager windowsManager)
    {
        _windowsManager = windowsManager;
        windowsManager.OpenWindow += OnOpenWindow;
        Node.Index = int.MaxValue;
        Node.Active = true;
    }

    public void Show(Action? onComplete) => Fade(1, onComplete);

    public void Hide(Action? onComplete) => Fade(0, () =>
    {
        Node.Active = false;
        onComplete?.Invoke();
    });

    public void Dispose()
    {
        if (_windowsManager is not null) _windowsManager.OpenWindow -= OnOpenWindow;
        _windowsManager = null;
    }

    private void Fade(float alpha, Action? onComplete)
    {
        Node.Active = true;
        _fade.FadeTo(alpha, Seconds).OnDone(onComplete);
    }

    /// <summary>Other windows come later, and lie over it.</summary>
    private void OnOpenWindow(IWindowController window)
    {
        if (window is GameScreenVc screen) Node.Index = screen.Node.Index + 1;
    }
}
