namespace KivoChess.Engine;

/// <summary>A window's receiver. While it is disabled, touches fall through the whole window to what lies below.</summary>
[PackSafe]
public sealed class TouchGate : Component
{
    /// <summary>Whether every window around the node takes touches. One that appears, leaves or lies below a popup takes none.</summary>
    public static bool IsOpen(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
            if (above.Get<TouchGate>() is { Enabled: false }) return false;
        return true;
    }
}
