using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Sets the fields of nodes and boxes that templates can set.</summary>
internal static class NodeFields
{
    private sealed record Entry(string Name, Action<Node, string> Set, bool ForBoxes = false);

    // Fields are set in this order, whatever their order in the file, because insets depend on anchors and pivot.
    private static readonly Entry[] _all =
    [
        new("name", (node, text) => node.Name = text),
        new("active", (node, text) => node.Active = Values.Read<bool>(text)),
        new("turn", (node, text) => node.Turn = Values.Read<float>(text)),
        new("scale", (node, text) => node.Scale = Values.Read<Vector2>(text)),
        new("anchors", (node, text) => ((Box)node).Anchors = Values.Read<Anchors>(text), ForBoxes: true),
        new("pivot", (node, text) => ((Box)node).Pivot = Values.Read<Vector2>(text), ForBoxes: true),
        new("size", (node, text) => ((Box)node).ExtraSize = Values.Read<Vector2>(text), ForBoxes: true),
        new("inset", (node, text) => SetInsets((Box)node, Values.Read<Insets>(text)), ForBoxes: true),
        new("at", (node, text) => SetPosition(node, Values.Read<Vector3>(text))),
    ];

    /// <summary>
    /// Sets the fields that the element's attributes name. Calls <paramref name="reportProblem"/> with the name and the
    /// problem of each wrong attribute.
    /// </summary>
    public static void Set(Node node, Element element, Action<string, string> reportProblem)
    {
        foreach (var entry in _all)
        {
            if (element[entry.Name] is not { } text || (entry.ForBoxes && node is not Box))
                continue;
            try
            {
                entry.Set(node, text);
            }
            catch (FormatException problem)
            {
                reportProblem(entry.Name, problem.Message);
            }
        }
        foreach (var (name, _) in element.Attributes)
            if (
                name is not ("on" or "template")
                && !Array.Exists(_all, entry => entry.Name == name && (node is Box || !entry.ForBoxes))
            )
                reportProblem(name, $"a {node.GetType().Name} has no such field");
    }

    /// <summary>
    /// Sets the insets in the directions in which the box is stretched between two anchors. In the other directions,
    /// offset and size stay.
    /// </summary>
    private static void SetInsets(Box box, Insets insets)
    {
        var (offset, extra, span) = (box.Offset, box.ExtraSize, box.Anchors.Span);
        box.Insets = insets;
        box.ExtraSize = new(span.X > 0 ? box.ExtraSize.X : extra.X, span.Y > 0 ? box.ExtraSize.Y : extra.Y);
        box.Offset = new(span.X > 0 ? box.Offset.X : offset.X, span.Y > 0 ? box.Offset.Y : offset.Y);
    }

    /// <summary>
    /// Sets the position. For a box, X and Y are the distance from the position that its anchors give, and Z is the
    /// depth.
    /// </summary>
    private static void SetPosition(Node node, Vector3 at)
    {
        if (node is Box box)
            box.Offset = new(at.X, at.Y);
        node.Position = node is Box ? node.Position with { Z = at.Z } : at;
    }
}
