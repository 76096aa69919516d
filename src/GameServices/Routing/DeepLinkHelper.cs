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

    /// <summary>Adds a feature, such as the tournaments, whose screens can be opened by links.</summary>
    /// <param name="open">Returns whether the link was for the feature and has opened a screen.</param>
    public static void Add(Func<string, bool> open) => World.Current.Shared<State>().Openers.Add(open);

    /// <summary>
    /// Requests the link with which the game was opened from the device, and saves it for <see
    /// cref="ProcessDeepLink()"/>.
    /// </summary>
    public static string GetDeepLink() =>
        World.Current.Shared<State>().Link = ProjectContext.GetInstance<IExternalUtils>()?.GetDeepLink() ?? "";

    public static void ProcessDeepLink()
    {
        var stored = World.Current.Shared<State>().Link;
        ProcessDeepLink(stored.Length > 0 ? stored : GetDeepLink());
    }

    /// <summary>
    /// Passes a link to the features until one of them accepts it. Returns whether the link has opened a screen.
    /// </summary>
    public static bool ProcessDeepLink(string url) =>
        url.StartsWith(Constants.Ads.DeepLinkScheme, StringComparison.OrdinalIgnoreCase)
        && World.Current.Shared<State>().Openers.Exists(open => open(url));
}
