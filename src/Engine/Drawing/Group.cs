namespace KivoChess.Engine;

/// <summary>Fades, disables or closes to touches everything below it. Groups inside groups count together.</summary>
[PackSafe]
public sealed class Group : Component
{
    /// <summary>May leave 0..1 while a tween overshoots; it is cut only where things are drawn.</summary>
    [Authored]
    public float Opacity
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (On) World.Renderer.LookChanged();
        }
    } = 1;

    [Authored] public bool TakesTouches { get; set; } = true;

    /// <summary>False disables the controls below; they still stop touches.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>Groups above have no say in what happens below this one.</summary>
    [Authored]
    public bool Alone
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (On) World.Renderer.ListChanged(Node);
        }
    }

    internal bool AcceptsTouches => TakesTouches && Opacity > 0;

    /// <summary>Whether groups keep the node from being seen, with all below it.</summary>
    internal static bool IsHidden(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            var components = above.Components;
            for (var i = 0; i < components.Count; i++)
            {
                if (components[i] is not Group { Enabled: true } group) continue;
                if (group.Opacity <= 0) return !HasIndependentGroup(node);
                if (group.Alone) return false;
            }
        }
        return false;
    }

    private static bool HasIndependentGroup(Node node)
    {
        for (var i = 0; i < node.Components.Count; i++)
            if (node.Components[i] is Group { Enabled: true, Alone: true }) return true;
        for (var i = 0; i < node.Children.Count; i++)
            if (node.Children[i] is { Active: true } child && HasIndependentGroup(child)) return true;
        return false;
    }

    /// <summary>Whether every group around the node lets its controls work.</summary>
    public static bool AllowsInput(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Group>() is not { Enabled: true } group) continue;
            if (!group.Interactable) return false;
            if (group.Alone) return true;
        }
        return true;
    }
}
