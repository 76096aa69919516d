namespace KivoChess.Engine;

/// <summary>This part finds components by class or interface, and nodes by path.</summary>
public partial class Node
{
    /// <summary>Returns the first component of this type on the node itself.</summary>
    public T? Get<T>()
        where T : class
    {
        foreach (var component in _components)
            if (component is T found)
                return found;
        return null;
    }

    /// <summary>Returns the nearest component of this type, on the node itself or a parent.</summary>
    public T? GetAbove<T>()
        where T : class
    {
        for (var node = this; node is not null; node = node._parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// Returns the first component of this type on the node itself or below it, including inactive ones.
    /// </summary>
    public T? GetBelow<T>()
        where T : class
    {
        if (Get<T>() is { } own)
            return own;
        foreach (var child in _children)
            if (child.GetBelow<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>
    /// Returns all components of this type on the node itself and below it, parents first, including inactive ones.
    /// </summary>
    public IEnumerable<T> AllBelow<T>()
        where T : class
    {
        List<T> found = [];
        Collect(found, activeOnly: false);
        return found;
    }

    internal void Collect<T>(List<T> found, bool activeOnly)
        where T : class
    {
        if (activeOnly && !_active)
            return;
        foreach (var component in _components)
            if (component is T one)
                found.Add(one);
        foreach (var child in _children)
            child.Collect(found, activeOnly);
    }

    /// <summary>
    /// Returns the node at a path such as "Page/Rows/Help". "." is the node itself, ".." its parent, and a leading "/"
    /// the top of its tree.
    /// </summary>
    public Node? Find(string path)
    {
        var node = this;
        if (path.StartsWith('/'))
            while (node._parent is { } above && above != World.Scenes.Root && above != World.Scenes.PersistentRoot)
                node = above;
        foreach (var step in path.AsSpan().Split('/'))
        {
            var name = path.AsSpan(step);
            if (name.Length == 0 || name is ".")
                continue;
            var next = name is ".." ? node._parent : node.FindChild(name);
            if (next is null)
                return null;
            node = next;
        }
        return node;
    }

    private Node? FindChild(ReadOnlySpan<char> name)
    {
        foreach (var child in _children)
            if (name.SequenceEqual(child.Name))
                return child;
        return null;
    }
}
