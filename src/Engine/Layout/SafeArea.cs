using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Keeps its box clear of notches, round corners and system bars. Its parent has to cover the screen.
/// </summary>
[PackSafe]
public sealed class SafeArea : Component
{
    /// <summary>Switched off, the box reaches the left and the right edge, as pictures do.</summary>
    [Authored] private bool _sides = true;

    /// <summary>Whether the box is as tall as the window where that is taller than the device, as lists and maps are.</summary>
    [Authored] private bool _fullHeight;

    protected override void OnActivated()
    {
        World.Screen.Resized += Apply;
        Apply();
    }

    protected override void OnDeactivated() => World.Screen.Resized -= Apply;

    /// <summary>Anchors are fractions of the screen, so the box stays right whatever the canvas measures.</summary>
    private void Apply()
    {
        var (safe, screen) = (World.Screen.SafeArea, World.Screen.Pixels);
        var (left, right) = _sides ? (safe.Left, safe.Right) : (0, screen.X);
        var taller = _fullHeight ? (screen.Y - World.Screen.DevicePixels.Y) / 2 : 0;
        Box.Anchors = new(new Vector2(left, safe.Bottom - taller) / screen, new Vector2(right, safe.Top + taller) / screen);
        Box.Insets = default;
    }
}
