namespace KivoChess.Engine;

/// <summary>Finding things in the tree: components by class or interface, nodes by path.</summary>
public partial class Node
{
    /// <summary>The first component of this kind on the node itself.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found) return found;
        return null;
    }

    /// <summary>The nearest component of this kind, from the node itself upwards.</summary>
    public T? GetAbove<T>() where T : class
    {
        for (var node = this; node is not null; node = node._parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>The first component of this kind, from the node itself downwards, inactive ones included.</summary>
    public T? GetBelow<T>() where T : class
    {
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetBelow<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of this kind, from the node itself downwards, parents first, inactive ones included.</summary>
    public IEnumerable<T> AllBelow<T>() where T : class
    {
        List<T> found = [];
        Collect(found, activeOnly: false);
        return found;
    }

    internal void Collect<T>(List<T> found, bool activeOnly) where T : class
    {
        if (activeOnly && !_active) return;
        foreach (var component in _components)
            if (component is T one) found.Add(one);
        foreach (var child in _children) child.Collect(found, activeOnly);
    }

    /// <summary>Follows a path such as "Page/Rows/Help": names of children, "." for the node itself, ".." for its parent, a leading "/" for the top of its tree.</summary>
    public Node? Find(string path)
    {
        var node = this;
        if (path.StartsWith('/'))
            while (node._parent is { } above && above != World.Scenes.Root && above != World.Scenes.PersistentRoot) node = above;
        foreach (var step in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan(step);
            if (name.Length == 0 || name is ".") continue;
            var next = name is ".." ? node._parent : node.FindChild(name);
            if (next is null) return null;
            node = next;
        }
        return node;
    }

    private Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (name.SequenceEqual(child.Name)) return child;
        return null;
    }
}
