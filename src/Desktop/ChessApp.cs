using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>The game as a whole: it begins with its first scene.</summary>
public sealed class ChessApp : IApp
{
    /// <summary>Shows placeholder advertisements.</summary>
    public bool Ads { get; init; }

    /// <summary>With which the game was opened.</summary>
    public string? Link { get; init; }

    public void Begin(World world)
    {
        LocalPlugins.Register(world, Ads, Link);
        world.Scenes.Load(0);
    }
}
