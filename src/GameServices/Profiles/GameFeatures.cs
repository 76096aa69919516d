using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Which of the large features this run offers, and who answers what they ask over the network. Whoever starts the game decides; without
/// a word, there is neither. The player's profile keeps the answer for the run: each feature asks there whether it is to set itself up.
/// </summary>
/// <param name="Service">Scheme, host and port, such as http://127.0.0.1:5080; paths are in the game's data. Null where nothing answers.</param>
/// <param name="Panels">Testers have panels on the menu.</param>
public sealed record GameFeatures(bool DailyChallenge = false, bool LiveOps = false, bool Tournaments = false, Uri? Service = null, bool Panels = false)
{
    /// <summary>Everything, answered by this service.</summary>
    public static GameFeatures All(Uri service) => new(DailyChallenge: true, LiveOps: true, Tournaments: true, service);

    /// <summary>To be called before the first scene is loaded. The answer is wanted only after the first picture.</summary>
    public static void Offer(World world, Func<GameFeatures> features) => world.Shared<Offered>().Features = new(features);

    /// <summary>What this run was started with.</summary>
    public static GameFeatures Of(World world) => world.Shared<Offered>().Features.Value;

    private sealed class Offered
    {
        public Lazy<GameFeatures> Features { get; set; } = new(static () => new());
    }
}
