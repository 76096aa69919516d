using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Keeps its box clear of notches, round corners and system bars. Its parent has to cover the screen.
/// </summary>
[PackSafe]
public sealed class SafeArea : Component
{
    protected override void OnActivated()
    {
        World.Screen.Turned += Apply;
        Apply();
    }

    protected override void OnDeactivated() => World.Screen.Turned -= Apply;

    /// <summary>Anchors are fractions of the screen, so the box stays right whatever the canvas measures.</summary>
    private void Apply()
    {
        var (safe, screen) = (World.Screen.SafeArea, World.Screen.Pixels);
        Box.Anchors = new(new Vector2(safe.Left, safe.Bottom) / screen, new Vector2(safe.Right, safe.Top) / screen);
        Box.Insets = default;
    }
}
