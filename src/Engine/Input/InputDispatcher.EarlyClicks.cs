using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Knows which screen is appearing. Clicks on its buttons take effect when it receives touches.</summary>
public interface IAppearingScreen
{
    /// <summary>Node of the screen that is visible and does not receive touches yet, or null.</summary>
    Node? AppearingScreen { get; }
}

/// <summary>
/// This part keeps a click on a button of a screen that is still appearing, because the button already looks ready.
/// </summary>
public sealed partial class InputDispatcher
{
    /// <summary>Opacity from which a fading button is visible, and from which a fading window covers it.</summary>
    private const float MinOpacity = 0.5f;

    /// <summary>The last early click: the button, and the clicked point in its own space.</summary>
    private (Button Button, Vector2 Point)? _earlyClick;

    /// <summary>
    /// Returns the first node that a touch reaches, like <see cref="Hit(Vector2)"/>, or a visible button of an
    /// appearing screen in front of it.
    /// </summary>
    private Node? HitOrEarlyButton(Vector2 at)
    {
        var (world, isCovered) = (_world.Camera.FromPixels(at), false);
        foreach (var visual in _world.Renderer.FindTouched(new(world.X, world.Y)))
        {
            if (TouchGate.AllowsTouches(visual.Node))
                return visual.Node;
            if (isCovered)
                continue;
            if (FindHandlerNode<IClick>(visual.Node)?.Get<Button>() is { } button && IsEarly(button))
                return button.Node;
            isCovered = visual.Color.A * visual.Tint.A * Group.OpacityOf(visual.Node) >= MinOpacity;
        }
        return null;
    }

    /// <summary>Returns whether a click on the button has to wait, because its screen is still appearing.</summary>
    private static bool IsEarly(Button button) =>
        button.Node.GetAbove<IAppearingScreen>()?.AppearingScreen is { } screen
        && IsInside(button.Node, screen)
        && button.State != ButtonState.Disabled
        && Group.OpacityOf(button.Node) >= MinOpacity;

    /// <summary>
    /// Keeps a click by key. Returns false if the player cannot see the button on an appearing screen.
    /// </summary>
    private bool TryKeepEarlyClick(Button button)
    {
        if (!IsEarly(button) || HitOrEarlyButton(GetPixel(button.Box, button.Box.Rect.Center)) != button.Node)
            return false;
        if (TryStartKeyClick(button))
            _earlyClick = (button, button.Box.Rect.Center);
        return true;
    }

    /// <summary>
    /// Clicks the button as soon as its screen receives touches. Does nothing if the player cannot reach it then, for
    /// example because he has gone to another screen.
    /// </summary>
    private void MakeEarlyClick()
    {
        if (_earlyClick is not var (button, point))
            return;
        if (button.On && IsEarly(button))
            return;
        _earlyClick = null;
        if (!button.On)
            return;
        var at = GetPixel(button.Box, point);
        if (FindHandlerNode<IClick>(Hit(at)) == button.Node)
            Click(button.Node, at);
    }
}
