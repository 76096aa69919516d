namespace KivoChess.Engine;

/// <summary>
/// Lets a window receive touches. While this is disabled, touches go through the whole window to whatever is below.
/// </summary>
[PackSafe]
public sealed class TouchGate : Component
{
    /// <summary>
    /// Returns whether all windows around the node receive touches. Windows that appear, disappear or are covered by a
    /// popup do not.
    /// </summary>
    public static bool AllowsTouches(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
            if (above.Get<TouchGate>() is { Enabled: false })
                return false;
        return true;
    }
}
