/*
 * Turns the parsed elements of one file into a Template or a data object. Read builds the nodes
 * from the top down through Build and Extend, which put each component on a waiting list, and only
 * then does Fill set the components' fields through Set, ReadText and ReadElement. Used templates
 * are copied in and their totals are added to the counters. The list and the counters belong to
 * one file, so each file needs a reader of its own. Broken ends the reading with an exception,
 * while Complain reports a problem to the bundle and lets the code go on.
 */
using System.Reflection;

namespace KivoChess.Engine;

/// <summary>A template in memory: a sleeping tree that is only copied, and what it weighs with everything it uses.</summary>
internal sealed record Template(Node Root, int Nodes, int Components, int Levels, int Bytes);

/// <summary>
/// Builds a sleeping tree, or a data object, from a file. First everything is made, then the fields are filled,
/// so that a path may lead anywhere in the tree.
/// </summary>
internal sealed class TemplateReader(Bundle bundle, string file, int length)
{
    private const int MostNodes = 5_000, MostComponents = 20_000;

    /// <summary>
    /// Components in the order of the file, with the elements that fill them. A component can be
    /// listed twice, once from its used template's override and once from a later one, and then the
    /// later values win.
    /// </summary>
    private readonly List<(Component Component, Element Element)> _unfilled = [];
    /// <summary>
    /// Bytes start with the length of this file and grow by the weight of each used template, so a
    /// template that uses this one can add a single number.
    /// </summary>
    private int _nodes, _components, _levels, _bytes = length;

    public object Read(Element top)
    {
        if (top.Name == "Data") return ReadData(top);
        if (top.Name != "Template" || top.Children is not [{ Name: "Node" or "Box" or "Use" } first])
            throw Broken(top, "expected <Template> around one node, or <Data>");
        // The root is level 1, so the highest level reached equals the number of levels.
        var root = Build(first, null, 1);
        // Paths start from the node that holds the component, which may be another one than the
        // node whose element named it with "on".
        foreach (var (component, element) in _unfilled) Fill(component, element, component.Node);
        CheckPromise(top, root);
        return new Template(root, _nodes, _components, _levels, _bytes);
    }

    private object ReadData(Element top)
    {
        var type = top["type"] is { } name ? TypeOf(top, name, typeof(object)) : null;
        if (type is null) throw Broken(top, "<Data> needs the type that it fills");
        return Make(top, type, null);
    }

    /// <summary>Catalogues choose by the head alone, so it must be true.</summary>
    private void CheckPromise(Element top, Node root)
    {
        // Only the components of the root count, not those further down, and a component of a
        // derived type keeps the promise too.
        if (top["for"] is { } name && TypeOf(top, name, typeof(Component)) is { } type && !root.Components.Any(type.IsInstanceOfType))
            Complain(top, "for", $"the first node has no {name}");
    }

    private Node Build(Element element, Node? parent, int level)
    {
        Node node;
        if (element.Name == "Use") node = CopyUsed(element, level);
        else
        {
            Count(element, 1, 0, level);
            // The root is called after the file, so "button.xml" gives "button", and other nodes
            // start with the name of their element.
            var name = parent is null ? Path.GetFileNameWithoutExtension(file) : element.Name;
            node = element.Name == "Box" ? new Box(name, bundle.World) : new Node(name, bundle.World);
        }
        parent?.Adopt(node);
        Extend(node, element, level);
        return node;
    }

    private Node CopyUsed(Element element, int level)
    {
        try
        {
            if (element["template"] is not { } path) throw new AssetException("which one?");
            var used = bundle.FindTemplate(path);
            // The bytes must be added before Count is called, because Count checks them but does
            // not add them.
            _bytes += used.Bytes;
            // The root of the used tree takes the place of this element, so one level is shared: a
            // tree of 3 levels placed at level 2 reaches level 4, as 2 + 3 - 1.
            Count(element, used.Nodes, used.Components, level + used.Levels - 1);
            return used.Root.Twin([]);
        }
        catch (AssetException problem)
        {
            Complain(element, "template", problem.Message);
            return StandIns.Tree(element["template"] ?? "?", bundle);
        }
    }

    /// <summary>Adds what the element says to a node, new or already there.</summary>
    private void Extend(Node node, Element element, int level)
    {
        NodeFields.Set(node, element, (field, problem) => Complain(element, field, problem));
        foreach (var child in element.Children)
        {
            // Without "on" the child belongs to this node. With it, the child changes something
            // already there, for example a node that came with a used template.
            var place = child["on"] is { } path ? node.Find(path) : node;
            if (place is null) Complain(child, "on", $"there is no node '{child["on"]}'");
            else if (!child.IsObject) Complain(child, child.Name, $"a {node.GetType().Name} has no such field");
            else if (child.Name is not ("Node" or "Box" or "Use")) AddComponent(place, child);
            else if (place == node && child["on"] is null) Build(child, node, level + 1);
            else if (child.Name == "Use" || place is Box != child.Name is "Box") Complain(child, "on", $"'{place}' is a {place.GetType().Name}");
            else Extend(place, child, level + 1);
        }
    }

    private void AddComponent(Node node, Element element)
    {
        if (TypeOf(element, element.Name, typeof(Component)) is not { } type) return;
        Component? component = null;
        if (element["on"] is { } path)
        {
            // With "on" no component is made. The first one of this type or a derived type is
            // taken, and its fields are filled over the values it already has.
            component = node.Components.FirstOrDefault(type.IsInstanceOfType);
            if (component is null) { Complain(element, "on", $"no {type.Name} at '{path}'"); return; }
        }
        else
        {
            // Counted before it is made, so the limit stops the reading first. Level 0 leaves the
            // highest level as it is.
            Count(element, 0, 1, 0);
            component = Create(element, type) as Component;
            if (component is null) return;
            node.Take(component);
        }
        _unfilled.Add((component, element));
    }

    /// <summary>Attributes and lower-case elements are fields. <paramref name="home"/> is the node that paths start from; data has none.</summary>
    private void Fill(object target, Element element, Node? home)
    {
        // "on" chose the target and is no field. "type" is skipped only for data objects, where it
        // chose the class, so a component may have a field of that name.
        foreach (var (name, text) in element.Attributes)
            if (name is not "on" && !(name is "type" && target is not Component))
                Set(target, element, name, type => ReadText(type, text, element, name, home));
        foreach (var child in element.Children)
            Set(target, child, child.Name, type => ReadElement(type, child, home));
        if (element.Text.Length > 0) Complain(element, null, $"nothing can be done with the text '{element.Text}'");
    }

    /// <summary>
    /// The reader runs only once the field is known, because the field's type decides how the text
    /// or element is understood. If reading or setting fails, the problem is reported under the
    /// field's name and filling goes on with the next field.
    /// </summary>
    private void Set(object target, Element element, string name, Func<Type, object?> read)
    {
        if (Fields.Find(target.GetType(), name) is not { } field)
        {
            Complain(element, name, $"a {target.GetType().Name} has no such field");
            return;
        }
        try { field.Set(target, read(field.Type)); }
        catch (AssetException) when (!bundle.Trusted) { throw; }
        catch (Exception problem) { Complain(element, name, problem.Message); }
    }

    /// <summary>
    /// The order of the checks matters: files first, then lists, Asset&lt;&gt;, parts of the tree,
    /// and plain values last. Without a home node a component type is not taken as a path in the
    /// tree but looked up in the bundle.
    /// </summary>
    private object? ReadText(Type type, string text, Element element, string name, Node? home)
    {
        if (Bundle.IsFile(type)) return Load();
        // Each part is read as an item by this same method. Empty parts are dropped, so "a, b,"
        // gives two items and an empty text gives an empty list.
        if (Values.ItemOf(type) is { } item)
            return ListOf(type, item, [.. text.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
                .Select(part => ReadText(item, part, element, name, home))]);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Asset<>))
            return Activator.CreateInstance(type, BindingFlags.Instance | BindingFlags.NonPublic, null, [bundle, text], null);
        if (home is not null && Values.IsPartOfTree(type))
        {
            var node = text.Length > 0 ? home.Find(text) : throw new FormatException("a path is missing; '.' is the node itself");
            // The node itself is preferred, then its first matching component. The throw covers
            // both a path that leads nowhere and a node without such a component.
            return type.IsInstanceOfType(node) ? node : node?.Components.FirstOrDefault(type.IsInstanceOfType)
                ?? throw new FormatException($"no {type.Name} at '{text}'");
        }
        return type.IsValueType || type == typeof(string) ? Values.Read(type, text) : Load();

        object? Load()
        {
            try { return bundle.Find(type, text); }
            catch (AssetException problem) when (bundle.Trusted)
            {
                Complain(element, name, problem.Message);
                return StandIns.For(type, text, bundle);
            }
        }
    }

    private object? ReadElement(Type type, Element element, Node? home)
    {
        // An element with text is not read as nested items but goes on to ReadText, where commas
        // separate them.
        if (Values.ItemOf(type) is { } item && !Bundle.IsFile(type) && element.Text.Length == 0)
        {
            if (element.Children.Find(child => child.Name != "Item") is { } wrong) throw new FormatException($"a list holds only <Item>, not <{wrong.Name}>");
            return ListOf(type, item, [.. element.Children.Select(child => ReadElement(item, child, home))]);
        }
        if (element.Attributes.Count == 0 && element.Children.Count == 0) return ReadText(type, element.Text, element, element.Name, home);

        // A class may be shared by all copies of this tree, so only structs may point into it.
        var made = element["type"] is { } name ? TypeOf(element, name, type) : type;
        return made is null ? null : Make(element, made, made.IsValueType ? home : null);
    }

    /// <summary>
    /// A struct is boxed by Create, and Fill works on that same box, so the values set there are in
    /// the object that is returned.
    /// </summary>
    private object Make(Element element, Type type, Node? home)
    {
        var made = Create(element, type) ?? throw new FormatException($"a {type.Name} cannot be made");
        Fill(made, element, home);
        return made;
    }

    private object? Create(Element element, Type type)
    {
        try { return Activator.CreateInstance(type, nonPublic: true)!; }
        catch (Exception problem)
        {
            // Reflection wraps an exception from a constructor, so the inner one tells what really
            // went wrong.
            Complain(element, null, $"a {type.Name} cannot be made: {(problem.InnerException ?? problem).Message}");
            return null;
        }
    }

    /// <summary>
    /// The array has the exact item type, which the list's constructor needs. A null item becomes
    /// the default value if the items are structs.
    /// </summary>
    private static object ListOf(Type type, Type item, object?[] items)
    {
        var array = Array.CreateInstance(item, items.Length);
        for (var i = 0; i < items.Length; i++) array.SetValue(items[i], i);
        return type.IsArray ? array : Activator.CreateInstance(typeof(List<>).MakeGenericType(item), array)!;
    }

    private Type? TypeOf(Element element, string name, Type kind)
    {
        try
        {
            var type = Types.Find(name, kind);
            // The attribute is not inherited, so a class derived from a marked one must be marked
            // itself.
            if (bundle.Trusted || type.IsDefined(typeof(PackSafeAttribute), inherit: false)) return type;
            Complain(element, null, $"downloaded bundles may not use {name}");
        }
        catch (FormatException problem) { Complain(element, null, problem.Message); }
        return null;
    }

    /// <summary>
    /// Adds to the totals and then checks each limit. Exactly 5,000 nodes still pass, one more ends
    /// the reading.
    /// </summary>
    private void Count(Element element, int nodes, int components, int levels)
    {
        (_nodes, _components, _levels) = (_nodes + nodes, _components + components, Math.Max(_levels, levels));
        if (_nodes > MostNodes) throw Broken(element, $"more than {MostNodes} nodes");
        if (_components > MostComponents) throw Broken(element, $"more than {MostComponents} components");
        // Shifting by 20 bits divides by 1,048,576, which turns bytes into whole megabytes.
        if (_bytes > Element.LongestFile) throw Broken(element, $"longer than {Element.LongestFile >> 20} MB with all that it uses");
        if (_levels > Element.MostLevels) throw Broken(element, $"more than {Element.MostLevels} levels");
    }

    private void Complain(Element element, string? field, string problem) =>
        bundle.Complain($"{file}({element.Line}): {(field is null ? "" : $"'{field}': ")}{problem}");

    private AssetException Broken(Element element, string problem) => new(file, element.Line, problem);
}
