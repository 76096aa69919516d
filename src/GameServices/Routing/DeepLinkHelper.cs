using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>The link with which the game was opened, if there was one.</summary>
public static class DeepLinkHelper
{
    private sealed class State
    {
        public string Link = "";
        public List<Func<string, bool>> Openers { get; } = [];
    }

    /// <summary>A feature has screens to which links lead.</summary>
    /// <param name="open">Says whether the link was for it and has led somewhere.</param>
    public static void Add(Func<string, bool> open) => World.Current.Shared<State>().Openers.Add(open);

    /// <summary>Asks the device anew.</summary>
    public static string GetDeepLink() =>
        World.Current.Shared<State>().Link = ProjectContext.GetInstance<IExternalUtils>()?.GetDeepLink() ?? "";

    public static void ProcessDeepLink()
    {
        var stored = World.Current.Shared<State>().Link;
        ProcessDeepLink(stored.Length > 0 ? stored : GetDeepLink());
    }

    /// <summary>Whether it led anywhere. All links of the game's own scheme lead to features; the first that knows the link has it.</summary>
    public static bool ProcessDeepLink(string url) =>
        url.StartsWith(Constants.Ads.DeepLinkScheme, StringComparison.OrdinalIgnoreCase) && World.Current.Shared<State>().Openers.Exists(open => open(url));
}
