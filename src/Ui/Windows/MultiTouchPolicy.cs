using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Applies a window's multi-touch setting while the window receives input, and restores the previous setting
/// afterwards.
/// </summary>
internal struct MultiTouchPolicy
{
    private bool _wasMultiTouch;

    public void Apply(KivoUiMultiTouch policy)
    {
        var input = World.Current.Input;
        _wasMultiTouch = input.MultiTouch;
        if (policy != KivoUiMultiTouch.Ignore)
            input.MultiTouch = policy == KivoUiMultiTouch.Enabled;
    }

    public readonly void Restore(KivoUiMultiTouch policy)
    {
        if (policy != KivoUiMultiTouch.Ignore)
            World.Current.Input.MultiTouch = _wasMultiTouch;
    }
}
