using System.Collections;
using System.Runtime.CompilerServices;

namespace KivoChess.Engine;

/// <summary>
/// Copies templates, live objects and data. Only fields with <see cref="AuthoredAttribute"/> are copied. All others
/// have their initial values.
/// </summary>
public static class Copies
{
    /// <summary>Copies the component's node with all nodes below it. Returns the copy of the component.</summary>
    public static T Copy<T>(this T component, Node? parent = null)
        where T : Component
    {
        Dictionary<object, object> twins = [];
        component.Node.CopyDetached(twins).SetParent(parent);
        return (T)twins[component];
    }

    /// <summary>Copies a data asset, so that the copy can be changed without changing the shared asset.</summary>
    public static T CopyData<T>(T data)
        where T : class
    {
        var copy = CreateInstance(data);
        CopyFields(data, copy, []);
        return (T)copy;
    }

    internal static object CreateInstance(object original) =>
        Activator.CreateInstance(original.GetType(), nonPublic: true)!;

    /// <summary>
    /// Copies all authored fields from one object to another. <paramref name="copies"/> has the copy of each node and
    /// component in the copied tree.
    /// </summary>
    internal static void CopyFields(object original, object copy, Dictionary<object, object> copies)
    {
        foreach (var field in Fields.Of(original.GetType()))
            if (field.MayPointIntoTree)
                field.Set(copy, ValueForCopy(field.Get(original), copies));
            else
                field.Copy(original, copy);
    }

    /// <summary>
    /// Returns the value that a field of the copy gets. Nodes and components are replaced by their copies, and lists
    /// and structs are copied.
    /// </summary>
    private static object? ValueForCopy(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            case Node or Component:
                return copies.GetValueOrDefault(value, value);
            case Array array:
                array = (Array)array.Clone();
                for (var i = 0; i < array.Length; i++)
                    array.SetValue(ValueForCopy(array.GetValue(i), copies), i);
                return array;
            case IList list:
                var items = (IList)CreateInstance(list);
                foreach (var item in list)
                    items.Add(ValueForCopy(item, copies));
                return items;
            case ValueType:
                var own = RuntimeHelpers.GetObjectValue(value)!; // a boxed copy of the struct, which can be changed
                foreach (var field in Fields.Of(value.GetType()))
                    if (field.MayPointIntoTree)
                        field.Set(own, ValueForCopy(field.Get(own), copies));
                return own;
            default:
                return value;
        }
    }
}

public partial class Node
{
    /// <summary>
    /// Copies the node with all nodes below it. References inside the tree point into the copy, and everything else is
    /// shared. The copy is active if the original is. If it then has an active parent, the copy's components are
    /// activated before the call returns.
    /// </summary>
    public Node Copy(Node? parent = null)
    {
        var twin = CopyDetached([]);
        twin.SetParent(parent);
        return twin;
    }

    /// <summary>Adds a child without notifying anyone, because both nodes are outside the world's tree.</summary>
    internal void AttachChild(Node child)
    {
        child._parent = this;
        _children.Add(child);
    }

    /// <summary>
    /// Returns a copy that is detached from the world's tree. Adds the copy of each node and component to <paramref
    /// name="copies"/>.
    /// </summary>
    internal Node CopyDetached(Dictionary<object, object> copies)
    {
        var twin = CopyStructure(copies);
        foreach (var (original, copy) in copies)
            if (original is Component)
                Copies.CopyFields(original, copy, copies);
        return twin;
    }

    private Node CopyStructure(Dictionary<object, object> copies)
    {
        var twin = CreateSameKind();
        twin._active = _active;
        twin._position = _position;
        twin._turn = _turn;
        twin._scale = _scale;
        copies.Add(this, twin);
        foreach (var component in _components)
        {
            var copy = (Component)Copies.CreateInstance(component);
            twin.AttachComponent(copy);
            copies.Add(component, copy);
        }
        foreach (var child in _children)
            twin.AttachChild(child.CopyStructure(copies));
        return twin;
    }

    private protected virtual Node CreateSameKind() => new(Name, World);
}
