using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// The game could not be put together. Without its services there is no window to say so in: whoever runs the game hears of it here,
/// and offers the player a way on.
/// </summary>
public sealed class StartFailure
{
    private bool _hasFailed;

    /// <summary>The scenes to come would only fail too.</summary>
    public static bool HasFailed => World.Current.Shared<StartFailure>()._hasFailed;

    public event Action? Failed;

    /// <summary>Does a part of the start. Told once: what fails after that follows from it.</summary>
    public static void Run(Action step)
    {
        try { step(); }
        catch (Exception problem)
        {
            var (world, trouble) = (World.Current, World.Current.Shared<StartFailure>());
            world.Log.Error(problem, "start");
            if (trouble._hasFailed) return;
            trouble._hasFailed = true;
            world.Log.Notify(trouble.Failed, static listener => listener());
        }
    }
}
