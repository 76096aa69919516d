namespace KivoChess.Engine;

/// <summary>Finding what the test speaks of.</summary>
public sealed partial class TestRun
{
    /// <summary>
    /// A node, or a component on it, by its path from any node on: "Settings/Page/Help". Of several the first active one counts,
    /// from the root downwards.
    /// </summary>
    public T Find<T>(string path) where T : class =>
        Matches(path).Select(static node => node as T ?? node.Get<T>()).FirstOrDefault(static found => found is not null)
        ?? throw Fail($"There is no '{path}' with a {typeof(T).Name}");

    /// <summary>Whether there is such a component that the player can see: not below a disabled canvas or a wholly faded group.</summary>
    public bool Shown<T>() where T : class => World.All<T>().Any(static found => found is Component { On: true } component && IsShown(component.Node));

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

    private IEnumerable<Node> Matches(string path)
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
