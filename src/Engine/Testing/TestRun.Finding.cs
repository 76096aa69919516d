namespace KivoChess.Engine;

/// <summary>Finding what the test speaks of.</summary>
public sealed partial class TestRun
{
    /// <summary>A label may make its letters a little smaller.</summary>
    private const float MinLetterScale = 0.85f;

    /// <summary>
    /// A node, or a component on it, by its path from any node on: "Settings/Page/Help". Of several the first active one counts,
    /// from the root downwards.
    /// </summary>
    public T Find<T>(string path) where T : class =>
        FindNodes(path).Select(static node => node as T ?? node.Get<T>()).FirstOrDefault(static found => found is not null)
        ?? throw Fail($"There is no '{path}' with a {typeof(T).Name}");

    /// <summary>Whether there is such a component that the player can see: not below a disabled canvas or a wholly faded group.</summary>
    public bool Shown<T>() where T : class => World.All<T>().Any(static found => found is Component { On: true } component && IsShown(component.Node));

    /// <summary>What the player cannot read as it was meant: cut off, or set much smaller than its neighbours.</summary>
    private List<string> CutTexts(string? except)
    {
        List<string> cut = [];
        foreach (var label in World.All<Label>())
        {
            if (!label.On || label.Text.Length == 0 || !IsShown(label.Node)) continue;
            if (except is not null && label.Node.ToString().EndsWith(except, StringComparison.Ordinal)) continue;
            var (room, wanted) = label.Wrap ? (label.Box.Size.Y, label.PreferredHeight) : (label.Box.Size.X, label.PreferredWidth);
            if (wanted * MinLetterScale > room + 0.5f) cut.Add($"'{label.Text}' in {label.Node} has {room:0.#} of {wanted:0.#}");
        }
        return cut;
    }

    private static bool IsShown(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Canvas>() is { Enabled: false }) return false;
            if (above.Get<Group>() is not { Enabled: true } group) continue;
            if (group.Opacity <= 0) return false;
            if (group.Alone) break;
        }
        return true;
    }

    private IEnumerable<Node> FindNodes(string path)
    {
        var (first, rest) = path.IndexOf('/') is > 0 and var end ? (path[..end], path[(end + 1)..]) : (path, "");
        List<Node> all = [World.Root], found = [];
        for (var i = 0; i < all.Count; i++)
        {
            if (all[i].Name == first && all[i].Find(rest) is { } match) found.Add(match);
            all.AddRange(all[i].Children);
        }
        return found.OrderBy(static match => match.ActiveInTree ? 0 : 1);
    }
}
