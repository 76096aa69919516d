using KivoChess.Engine;

namespace KivoChess.Desktop;

/// <summary>The game as a whole: it begins with its first scene.</summary>
public sealed class ChessApp : IApp
{
    public void Begin(World world)
    {
        
        world.Scenes.Load("Menu");
    }
}
