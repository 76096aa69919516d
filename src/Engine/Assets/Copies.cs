using System.Collections;
using System.Runtime.CompilerServices;

namespace KivoChess.Engine;

/// <summary>Copies of templates, live objects and data: new objects with the same authored fields, and nothing else.</summary>
public static class Copies
{
    /// <summary>Copies the node that the component sits on, with all below it, and answers the same component of the copy.</summary>
    public static T Copy<T>(this T component, Node? parent = null) where T : Component
    {
        Dictionary<object, object> twins = [];
        component.Node.CopyDetached(twins).SetParent(parent);
        return (T)twins[component];
    }

    /// <summary>A data asset that may be changed without changing the shared one.</summary>
    public static T CopyData<T>(T data) where T : class
    {
        var copy = CreateInstance(data);
        CopyFields(data, copy, []);
        return (T)copy;
    }

    internal static object CreateInstance(object original) => Activator.CreateInstance(original.GetType(), nonPublic: true)!;

    /// <summary>Gives <paramref name="copy"/> the fields of the original. <paramref name="copies"/> leads from parts of a copied tree to their counterparts.</summary>
    internal static void CopyFields(object original, object copy, Dictionary<object, object> copies)
    {
        foreach (var field in Fields.Of(original.GetType()))
            if (field.MayPointIntoTree) field.Set(copy, ValueForCopy(field.Get(original), copies));
            else field.Copy(original, copy);
    }

    /// <summary>Lists and structs belong to one object, so the copy gets its own.</summary>
    private static object? ValueForCopy(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            case Node or Component:
                return copies.GetValueOrDefault(value, value);
            case Array array:
                array = (Array)array.Clone();
                for (var i = 0; i < array.Length; i++) array.SetValue(ValueForCopy(array.GetValue(i), copies), i);
                return array;
            case IList list:
                var items = (IList)CreateInstance(list);
                foreach (var item in list) items.Add(ValueForCopy(item, copies));
                return items;
            case ValueType:
                var own = RuntimeHelpers.GetObjectValue(value)!;     // a box of its own
                foreach (var field in Fields.Of(value.GetType()))
                    if (field.MayPointIntoTree) field.Set(own, ValueForCopy(field.Get(own), copies));
                return own;
            default:
                return value;
        }
    }
}

public partial class Node
{
    /// <summary>
    /// Copies the node with all below it. References inside the tree point into the copy, everything else is shared.
    /// The copy is as active as the original; if that wakes it, its hooks have run when the call returns.
    /// </summary>
    public Node Copy(Node? parent = null)
    {
        var twin = CopyDetached([]);
        twin.SetParent(parent);
        return twin;
    }

    /// <summary>Takes a child without telling anyone: both are asleep.</summary>
    internal void AttachChild(Node child)
    {
        child._parent = this;
        _children.Add(child);
    }

    /// <summary>A sleeping copy. <paramref name="copies"/> then leads from every part of the original to its counterpart.</summary>
    internal Node CopyDetached(Dictionary<object, object> copies)
    {
        var twin = CopyStructure(copies);
        foreach (var (original, copy) in copies)
            if (original is Component) Copies.CopyFields(original, copy, copies);
        return twin;
    }

    private Node CopyStructure(Dictionary<object, object> copies)
    {
        var twin = CreateSameKind();
        (twin._active, twin._position, twin._turn, twin._scale) = (_active, _position, _turn, _scale);
        copies.Add(this, twin);
        foreach (var component in _components)
        {
            var copy = (Component)Copies.CreateInstance(component);
            twin.Take(copy);
            copies.Add(component, copy);
        }
        foreach (var child in _children) twin.AttachChild(child.CopyStructure(copies));
        return twin;
    }

    private protected virtual Node CreateSameKind() => new(Name, World);
}
