using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.GameServices;

namespace KivoChess.Desktop;

/// <summary>The game as a whole: it begins with its first scene.</summary>
public sealed class ChessApp : IApp
{
    /// <summary>Shows placeholder advertisements.</summary>
    public bool Ads { get; init; }

    /// <summary>With which the game was opened.</summary>
    public string? Link { get; init; }

    /// <summary>
    /// The large features, and the service that answers them; without a word there are none. The device's settings file can switch each of
    /// them off.
    /// </summary>
    public GameFeatures Features { get; init; } = new();

    /// <summary>The start failed, and the player wants another one without what was in the way.</summary>
    public bool WantsFreshStart { get; private set; }

    public void Begin(World world)
    {
        var device = LocalPlugins.Register(world, Ads, Link);
        GameFeatures.Offer(world, () => Features with
        {
            DailyChallenge = Features.DailyChallenge && device.Settings.Flag("daily_challenge"),
            LiveOps = Features.LiveOps && device.Settings.Flag("live_events"),
            Tournaments = Features.Tournaments && device.Settings.Flag("tournaments"),
        });
        world.Shared<StartTrouble>().Happened += () => TroublePage.Open(device, startFresh: () =>
        {
            WantsFreshStart = true;
            world.Quit();
        });
        world.Scenes.Load(0);
    }
}
