using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>
/// Reports that the game could not be started. The program that runs the game has to show the error, because there are
/// no windows yet.
/// </summary>
public sealed class StartFailure
{
    private bool _hasFailed;

    /// <summary>Whether the start has failed. Then no further scene is loaded, because it would fail too.</summary>
    public static bool HasFailed => World.Current.Shared<StartFailure>()._hasFailed;

    public event Action? Failed;

    /// <summary>
    /// Runs one step of the start. Only the first error is reported, because later errors follow from it.
    /// </summary>
    public static void RunStartStep(Action step)
    {
        try
        {
            step();
        }
        catch (Exception problem)
        {
            var (world, trouble) = (World.Current, World.Current.Shared<StartFailure>());
            world.Log.Error(problem, "start");
            if (trouble._hasFailed)
                return;
            trouble._hasFailed = true;
            world.Log.Notify(trouble.Failed, static listener => listener());
        }
    }
}
