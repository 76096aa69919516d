using System.Globalization;

namespace KivoChess.Engine;

/// <summary>
/// Layers of the drawing order. A visual in a later layer is drawn over all visuals in earlier layers.
/// </summary>
public enum DrawLayer
{
    Default,
    UI,
}

/// <summary>
/// Position in the drawing order. Visuals with the same value are sorted by depth, then by their position in the tree.
/// In templates it is "16" or "UI 3".
/// </summary>
public readonly record struct DrawOrder(DrawLayer Layer, int Order)
{
    public DrawOrder(int order)
        : this(DrawLayer.Default, order) { }

    public static bool TryParse(ReadOnlySpan<char> text, out DrawOrder order)
    {
        order = default;
        text = text.Trim();
        var space = text.IndexOf(' ');
        var layer = DrawLayer.Default;
        if (text.Length == 0 || !char.IsAsciiLetter(text[0]))
            space = -1;
        else if (!Enum.TryParse(space < 0 ? text : text[..space], ignoreCase: true, out layer))
            return false;
        else if (space < 0)
        {
            order = new(layer, 0);
            return true;
        }
        if (
            !int.TryParse(
                text[(space + 1)..],
                NumberStyles.AllowLeadingSign | NumberStyles.AllowLeadingWhite,
                CultureInfo.InvariantCulture,
                out var number
            )
        )
            return false;
        order = new(layer, number);
        return true;
    }

    public override string ToString() => $"{Layer} {Order}";
}
