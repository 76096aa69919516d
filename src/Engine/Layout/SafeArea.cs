using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Keeps its box clear of notches, rounded corners and system bars. The parent has to cover the screen.
/// </summary>
[PackSafe]
public sealed class SafeArea : Component
{
    /// <summary>Whether to avoid the left and right edges too. Pictures switch this off to reach the edges.</summary>
    [Authored]
    private bool _sides = true;

    /// <summary>
    /// Whether the box uses the full height of a window that is taller than the tablet's screen which the game assumes.
    /// Set for lists and maps.
    /// </summary>
    [Authored]
    private bool _fullHeight;

    protected override void OnActivated()
    {
        World.Screen.Resized += Apply;
        Apply();
    }

    protected override void OnDeactivated() => World.Screen.Resized -= Apply;

    /// <summary>
    /// Updates the box. The anchors are fractions of the screen, so they are right for any size of the canvas.
    /// </summary>
    private void Apply()
    {
        var (safe, screen) = (World.Screen.SafeArea, World.Screen.Pixels);
        var (left, right) = _sides ? (safe.Left, safe.Right) : (0, screen.X);
        var taller = _fullHeight ? (screen.Y - World.Screen.PixelsWithoutMargin.Y) / 2 : 0;
        Box.Anchors = new(
            new Vector2(left, safe.Bottom - taller) / screen,
            new Vector2(right, safe.Top + taller) / screen
        );
        Box.Insets = default;
    }
}
