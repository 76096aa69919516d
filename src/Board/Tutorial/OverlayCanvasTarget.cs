using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>Stands on something that lessons lift above their dimming, and says which part of it is meant.</summary>
public sealed class OverlayCanvasTarget : Component
{
    [Authored] private Box? _target;

    public Box? Target => _target ?? Node as Box;
}
