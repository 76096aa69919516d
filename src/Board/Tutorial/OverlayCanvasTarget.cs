using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Defines which part of a control the tutorial draws above its dark overlay.</summary>
public sealed class OverlayCanvasTarget : Component
{
    [Authored]
    private Box? _target;

    public Box? Target => _target ?? Node as Box;
}
