namespace KivoChess.Engine;

/// <summary>
/// A loaded template: a detached tree that is only copied, and its size including all templates that it uses.
/// </summary>
internal sealed record Template(Node Root, int Nodes, int Components, int Levels, int Bytes);

/// <summary>
/// Builds a tree of nodes from a template file. All nodes and components are created before their fields are set, so
/// that a field can refer to any node of the tree.
/// </summary>
internal sealed class TemplateReader(Bundle bundle, string file, int length)
{
    // Limits for one tree. A template can include others several times, so without limits a small file could create a
    // huge tree.
    private const int MaxNodes = 5_000;
    private const int MaxComponents = 20_000;

    private readonly FieldReader _fieldReader = new(bundle, file);
    private readonly List<(Component Component, Element Element)> _unfilled = [];
    private int _nodes;
    private int _components;
    private int _levels;
    private int _bytes = length;

    public Template Read(Element top)
    {
        if (top.Children is not [{ Name: "Node" or "Box" or "Use" } first])
            throw Broken(top, "a template needs exactly one root node");
        var root = Build(first, null, 1);
        foreach (var (component, element) in _unfilled)
            _fieldReader.Fill(component, element, component.Node);

        // The "for" attribute names a component of the root node, so that a template can be chosen by it without being
        // loaded. Downloaded templates may name any type, because the attribute creates no object.
        if (
            top["for"] is { } name
            && _fieldReader.FindType(top, name, typeof(Component)) is { } type
            && !root.Components.Any(type.IsInstanceOfType)
        )
            _fieldReader.ReportProblem(top, "for", $"the first node has no {name}");
        return new(root, _nodes, _components, _levels, _bytes);
    }

    private Node Build(Element element, Node? parent, int level)
    {
        Node node;
        if (element.Name == "Use")
            node = CopyIncludedTemplate(element, level);
        else
        {
            Count(element, 1, 0, level);
            var name = parent is null ? Path.GetFileNameWithoutExtension(file) : element.Name;
            node = element.Name == "Box" ? new Box(name, bundle.World) : new Node(name, bundle.World);
        }
        parent?.AttachChild(node);
        ApplyElement(node, element, level);
        return node;
    }

    private Node CopyIncludedTemplate(Element element, int level)
    {
        var path = element["template"] ?? "";
        try
        {
            var used = bundle.FindTemplate(path);
            _bytes += used.Bytes;
            Count(element, used.Nodes, used.Components, level + used.Levels - 1);
            return used.Root.CopyDetached([]);
        }
        catch (AssetException problem)
        {
            _fieldReader.ReportProblem(element, "template", problem.Message);
            return StandIns.CreateTree(path, bundle);
        }
    }

    /// <summary>
    /// Adds an element's fields, children and components to its node. This is a new node, or one that comes from an
    /// included template.
    /// </summary>
    private void ApplyElement(Node node, Element element, int level)
    {
        NodeFields.Set(node, element, (field, problem) => _fieldReader.ReportProblem(element, field, problem));
        foreach (var child in element.Children)
        {
            var isNode = child.Name is "Node" or "Box" or "Use";
            if (!child.IsObject)
                _fieldReader.ReportProblem(child, child.Name, $"a {node.GetType().Name} has no such field");
            else if (child["on"] is { } path)
                OverrideIncludedPart(node, path, child, isNode, level);
            else if (isNode)
                Build(child, node, level + 1);
            else
                AddComponent(node, child);
        }
    }

    private void AddComponent(Node node, Element element)
    {
        if (_fieldReader.FindAllowedType(element, element.Name, typeof(Component)) is not { } type)
            return;
        Count(element, 0, 1, 0);
        if (_fieldReader.Create(element, type) is not Component component)
            return;
        node.AttachComponent(component);
        _unfilled.Add((component, element));
    }

    /// <summary>Changes a node or component that comes from an included template. The path leads to its node.</summary>
    private void OverrideIncludedPart(Node from, string path, Element element, bool isNode, int level)
    {
        var node = from.Find(path);
        if (isNode)
        {
            if (node?.GetType().Name == element.Name)
                ApplyElement(node, element, level + 1);
            else
                _fieldReader.ReportProblem(element, "on", $"no {element.Name} at '{path}'");
        }
        else if (_fieldReader.FindAllowedType(element, element.Name, typeof(Component)) is { } type)
        {
            if (node?.Components.FirstOrDefault(type.IsInstanceOfType) is { } component)
                _unfilled.Add((component, element));
            else
                _fieldReader.ReportProblem(element, "on", $"no {element.Name} at '{path}'");
        }
    }

    private void Count(Element element, int nodes, int components, int levels)
    {
        _nodes = _nodes + nodes;
        _components = _components + components;
        _levels = Math.Max(_levels, levels);
        if (_nodes > MaxNodes)
            throw Broken(element, $"more than {MaxNodes} nodes");
        if (_components > MaxComponents)
            throw Broken(element, $"more than {MaxComponents} components");
        if (_levels > Element.MaxLevels)
            throw Broken(element, $"more than {Element.MaxLevels} levels");
        if (_bytes > Element.MaxFileBytes)
            throw Broken(element, $"longer than {Element.MaxFileBytes >> 20} MB with all that it uses");
    }

    private AssetException Broken(Element element, string problem) => new(file, element.Line, problem);
}
