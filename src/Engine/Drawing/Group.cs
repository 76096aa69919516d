namespace KivoChess.Engine;

/// <summary>
/// Fades or disables its node with all child nodes, or makes them ignore touches. Nested groups are combined.
/// </summary>
[PackSafe]
public sealed class Group : Component
{
    /// <summary>
    /// Opacity from 0 to 1. A tween may exceed this range, because the value is limited when it is drawn.
    /// </summary>
    [Authored]
    public float Opacity
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (On)
                World.Renderer.InvalidateLook();
        }
    } = 1;

    [Authored]
    public bool TakesTouches { get; set; } = true;

    /// <summary>
    /// Whether a lock makes the group ignore touches. Separate from <see cref="TakesTouches"/>, because the end of the
    /// lock must not switch on a group that is off for another reason.
    /// </summary>
    public bool IsLocked { get; set; }

    /// <summary>Whether the controls below the node can be used. Disabled controls still stop touches.</summary>
    [Authored]
    public bool Interactable { get; set; } = true;

    /// <summary>Whether to ignore the groups around this one.</summary>
    [Authored]
    public bool Alone
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (On)
                World.Renderer.InvalidateDrawList(Node);
        }
    }

    internal bool IsVisibleAndTakesTouches => TakesTouches && !IsLocked && Opacity > 0;

    /// <summary>Returns whether groups hide the node and everything below it.</summary>
    internal static bool IsHidden(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            var components = above.Components;
            for (var i = 0; i < components.Count; i++)
            {
                if (components[i] is not Group { Enabled: true } group)
                    continue;
                if (group.Opacity <= 0)
                    return !HasIndependentGroup(node);
                if (group.Alone)
                    return false;
            }
        }
        return false;
    }

    /// <summary>Returns the opacity that all groups around the node give it together.</summary>
    internal static float OpacityOf(Node node)
    {
        var opacity = 1f;
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Group>() is not { Enabled: true } group)
                continue;
            opacity *= Math.Clamp(group.Opacity, 0, 1);
            if (group.Alone)
                break;
        }
        return opacity;
    }

    private static bool HasIndependentGroup(Node node)
    {
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is Group { Enabled: true, Alone: true })
                return true;
        for (var i = 0; i < node.Children.Count; i++)
            if (node.Children[i] is { Active: true } child && HasIndependentGroup(child))
                return true;
        return false;
    }

    /// <summary>Returns whether all groups around the node let its controls be used.</summary>
    public static bool AllowsInput(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Group>() is not { Enabled: true } group)
                continue;
            if (!group.Interactable)
                return false;
            if (group.Alone)
                return true;
        }
        return true;
    }
}
