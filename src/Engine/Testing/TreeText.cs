/*
 * Walks the nodes depth-first from the root and appends to one shared builder, so a parent's line
 * comes directly before those of its children.
 */
using System.Text;

namespace KivoChess.Engine;

/// <summary>Writes the world's tree as text, with one line for each node: its size, components and texts.</summary>
internal static class TreeText
{
    public static string Of(World world)
    {
        var text = new StringBuilder();
        Add(text, world.Root, 0);
        return text.ToString();
    }

    private static void Add(StringBuilder text, Node node, int depth)
    {
        text.Append(' ', depth * 2).Append(node.Active ? "" : "(off) ").Append(node.Name);
        // The invariant culture keeps the decimal point the same on each machine. 12.26 is written
        // as 12.3, and 12.04 as 12.
        if (node is Box box)
            text.Append(System.Globalization.CultureInfo.InvariantCulture, $"  {box.Size.X:0.#} x {box.Size.Y:0.#}");
        foreach (var component in node.Components)
        {
            text.Append("  ").Append(component.Enabled ? "" : "(off) ").Append(component.GetType().Name);
            // A line break inside a label would otherwise split the node's line.
            if (component is Label label)
                text.Append(" \"").Append(label.Text.ReplaceLineEndings("\\n")).Append('"');
        }
        text.AppendLine();
        foreach (var child in node.Children)
            Add(text, child, depth + 1);
    }
}
