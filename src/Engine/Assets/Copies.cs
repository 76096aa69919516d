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
        component.Node.Twin(twins).SetParent(parent);
        return (T)twins[component];
    }

    /// <summary>A data asset that may be changed without changing the shared one.</summary>
    public static T OfData<T>(T data) where T : class
    {
        var copy = New(data);
        TakeOver(data, copy, []);
        return (T)copy;
    }

    internal static object New(object original) => Activator.CreateInstance(original.GetType(), nonPublic: true)!;

    /// <summary>Gives <paramref name="copy"/> the fields of the original. <paramref name="twins"/> leads from parts of a copied tree to their counterparts.</summary>
    internal static void TakeOver(object original, object copy, Dictionary<object, object> twins)
    {
        foreach (var field in Fields.Of(original.GetType()))
            if (field.MayPointIntoTree) field.Set(copy, InCopy(field.Get(original), twins));
            else field.Copy(original, copy);
    }

    /// <summary>Lists and structs belong to one object, so the copy gets its own.</summary>
    private static object? InCopy(object? value, Dictionary<object, object> twins)
    {
        switch (value)
        {
            case Node or Component:
                return twins.GetValueOrDefault(value, value);
            case Array array:
                array = (Array)array.Clone();
                for (var i = 0; i < array.Length; i++) array.SetValue(InCopy(array.GetValue(i), twins), i);
                return array;
            case IList list:
                var items = (IList)New(list);
                foreach (var item in list) items.Add(InCopy(item, twins));
                return items;
            case ValueType:
                var own = RuntimeHelpers.GetObjectValue(value)!;     // a box of its own
                foreach (var field in Fields.Of(value.GetType()))
                    if (field.MayPointIntoTree) field.Set(own, InCopy(field.Get(own), twins));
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
        var twin = Twin([]);
        twin.SetParent(parent);
        return twin;
    }

    /// <summary>Takes a child without telling anyone: both are asleep.</summary>
    internal void Adopt(Node child)
    {
        child._parent = this;
        _children.Add(child);
    }

    /// <summary>A sleeping copy. <paramref name="twins"/> then leads from every part of the original to its counterpart.</summary>
    internal Node Twin(Dictionary<object, object> twins)
    {
        var twin = Shape(twins);
        foreach (var (original, copy) in twins)
            if (original is Component) Copies.TakeOver(original, copy, twins);
        return twin;
    }

    private Node Shape(Dictionary<object, object> twins)
    {
        var twin = NewTwin();
        (twin._active, twin._position, twin._turn, twin._scale) = (_active, _position, _turn, _scale);
        twins.Add(this, twin);
        foreach (var component in _components)
        {
            var copy = (Component)Copies.New(component);
            twin.Take(copy);
            twins.Add(component, copy);
        }
        foreach (var child in _children) twin.Adopt(child.Shape(twins));
        return twin;
    }

    private protected virtual Node NewTwin() => new(Name, World);
}
