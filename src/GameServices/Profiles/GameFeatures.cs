using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Defines which features the game offers in this run, and which service they use. The program that starts the game
/// decides. By default there are no features and no service.
/// </summary>
/// <param name="Service">
/// Scheme, host and port, such as http://127.0.0.1:5080. The paths are in the game's data. Null if there is no service.
/// </param>
/// <param name="TesterPanels">Whether the menu has panels for testers.</param>
public sealed record GameFeatures(
    bool DailyChallenge = false,
    bool LiveOps = false,
    bool Tournaments = false,
    Uri? Service = null,
    bool TesterPanels = false
)
{
    /// <summary>Returns all features with this service.</summary>
    public static GameFeatures All(Uri service) => new(DailyChallenge: true, LiveOps: true, Tournaments: true, service);

    /// <summary>
    /// Sets the function that returns the features of this run. Has to be called before the first scene is loaded. The
    /// function itself runs only after the first frame.
    /// </summary>
    public static void SetFor(World world, Func<GameFeatures> features) =>
        world.Shared<Offered>().Features = new(features);

    /// <summary>Returns the features of this run.</summary>
    public static GameFeatures Of(World world) => world.Shared<Offered>().Features.Value;

    private sealed class Offered
    {
        public Lazy<GameFeatures> Features { get; set; } = new(static () => new());
    }
}
