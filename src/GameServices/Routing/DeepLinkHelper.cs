using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Opens the link with which the game was started, if there is one.</summary>
public static class DeepLinkHelper
{
    private sealed class State
    {
        public string Link = "";
        public List<Func<string, bool>> Openers { get; } = [];
    }

    /// <summary>Adds a feature whose screens can be opened by links.</summary>
    /// <param name="open">Returns whether the link was for the feature and has opened a screen.</param>
    public static void Add(Func<string, bool> open) => World.Current.Shared<State>().Openers.Add(open);

    /// <summary>Requests the link from the device again.</summary>
    public static string GetDeepLink() =>
        World.Current.Shared<State>().Link = ProjectContext.GetInstance<IExternalUtils>()?.GetDeepLink() ?? "";

    public static void ProcessDeepLink()
    {
        var stored = World.Current.Shared<State>().Link;
        ProcessDeepLink(stored.Length > 0 ? stored : GetDeepLink());
    }

    /// <summary>
    /// Returns whether the link has opened a screen. All links with the game's own scheme are for features, and the first feature that accepts a link
    /// opens it.
    /// </summary>
    public static bool ProcessDeepLink(string url) =>
        url.StartsWith(Constants.Ads.DeepLinkScheme, StringComparison.OrdinalIgnoreCase) && World.Current.Shared<State>().Openers.Exists(open => open(url));
}
