namespace KivoChess.Engine;

/// <summary>Base class of components whose settings affect the layout of boxes.</summary>
public abstract class LayoutPart : Component
{
    protected override void OnActivated() => World.Layout.Changed(Node);

    private protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (On)
            World.Layout.Changed(Node);
    }
}
