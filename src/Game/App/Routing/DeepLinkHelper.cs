using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>The link with which the game was opened, if there was one.</summary>
public static class DeepLinkHelper
{
    private sealed class State { public string Link = ""; }

    /// <summary>Asks the device anew.</summary>
    public static string GetDeepLink() =>
        World.Current.Shared<State>().Link = ProjectContext.GetInstance<IExternalUtils>()?.GetDeepLink() ?? "";

    public static void ProcessDeepLink()
    {
        var stored = World.Current.Shared<State>().Link;
        ProcessDeepLink(stored.Length > 0 ? stored : GetDeepLink());
    }

    /// <summary>Whether it led anywhere. All of the game's own links lead to the live events, which do not exist yet.</summary>
    public static bool ProcessDeepLink(string url) => false;
}
