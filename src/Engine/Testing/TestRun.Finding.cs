namespace KivoChess.Engine;

/// <summary>This part finds nodes and components.</summary>
public sealed partial class TestRun
{
    /// <summary>
    /// Minimum size of a label's letters, relative to the intended size. Smaller letters count as a fault.
    /// </summary>
    private const float MinLetterScale = 0.85f;

    /// <summary>
    /// Returns a node, or a component on it, by the end of its path, such as "Settings/Page/Help". If there are
    /// several, returns the first active one, starting at the root.
    /// </summary>
    public T Find<T>(string path)
        where T : class =>
        FindNodes(path)
            .Select(static node => node as T ?? node.Get<T>())
            .FirstOrDefault(static found => found is not null)
        ?? throw CreateFailure($"There is no '{path}' with a {typeof(T).Name}");

    /// <summary>
    /// Returns whether the player can see such a component. Those below a disabled canvas or a fully transparent group
    /// do not count.
    /// </summary>
    public bool Shown<T>()
        where T : class =>
        World.All<T>().Any(static found => found is Component { On: true } component && IsShown(component.Node));

    /// <summary>Returns the texts that are cut off or much smaller than intended.</summary>
    private List<string> FindCutTexts(string? except)
    {
        List<string> cut = [];
        foreach (var label in World.All<Label>())
        {
            if (!label.On || label.Text.Length == 0 || !IsShown(label.Node))
                continue;
            if (except is not null && label.Node.ToString().EndsWith(except, StringComparison.Ordinal))
                continue;
            var (room, wanted) = label.Wrap
                ? (label.Box.Size.Y, label.PreferredHeight)
                : (label.Box.Size.X, label.PreferredWidth);
            if (wanted * MinLetterScale > room + 0.5f)
                cut.Add($"'{label.Text}' in {label.Node} has {room:0.#} of {wanted:0.#}");
        }
        return cut;
    }

    private static bool IsShown(Node node)
    {
        for (var above = node; above is not null; above = above.Parent)
        {
            if (above.Get<Canvas>() is { Enabled: false })
                return false;
            if (above.Get<Group>() is not { Enabled: true } group)
                continue;
            if (group.Opacity <= 0)
                return false;
            if (group.Alone)
                break;
        }
        return true;
    }

    private IEnumerable<Node> FindNodes(string path)
    {
        var (first, rest) = path.IndexOf('/') is > 0 and var end ? (path[..end], path[(end + 1)..]) : (path, "");
        List<Node> all = [World.Root];
        List<Node> found = [];
        for (var i = 0; i < all.Count; i++)
        {
            if (all[i].Name == first && all[i].Find(rest) is { } match)
                found.Add(match);
            all.AddRange(all[i].Children);
        }
        return found.OrderBy(static match => match.ActiveInTree ? 0 : 1);
    }
}
