using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// The game could not be put together. Without its services there is no window to say so in: whoever runs the game hears of it here,
/// and offers the player a way on.
/// </summary>
public sealed class StartTrouble
{
    private bool _isTold;

    /// <summary>The scenes to come would only fail too.</summary>
    public static bool IsThere => World.Current.Shared<StartTrouble>()._isTold;

    public event Action? Happened;

    /// <summary>Does a part of the start. Told once: what fails after that follows from it.</summary>
    public static void Guard(Action part)
    {
        try { part(); }
        catch (Exception problem)
        {
            var (world, trouble) = (World.Current, World.Current.Shared<StartTrouble>());
            world.Log.Error(problem, "start");
            if (trouble._isTold) return;
            trouble._isTold = true;
            world.Log.Notify(trouble.Happened, static listener => listener());
        }
    }
}
