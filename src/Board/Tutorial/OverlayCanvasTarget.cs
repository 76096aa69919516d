using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Names the part of a control that the tutorial draws above its dark overlay.</summary>
public sealed class OverlayCanvasTarget : Component
{
    [Authored]
    private Box? _target;

    public Box? Target => _target ?? Node as Box;
}
