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
            if (On) World.Renderer.ListChanged();
        }
    }

    internal bool LetsTouchesIn => TakesTouches && Opacity > 0;

    /// <summary>Whether every group around the node lets its controls work.</summary>
    public static bool Allows(Node node)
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
