/*
 * Starts the game, waits for its menu and adds a copy of a template there, for tests that need a
 * widget in the running game. The caller has to dispose the returned run.
 */
using System.Runtime.CompilerServices;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

internal static class MenuWidget
{
    /// <summary>Starts the game and adds a widget to its menu.</summary>
    public static TestRun Start<T>(string template, out T widget, [CallerMemberName] string test = "")
        where T : Component
    {
        // The name of the calling test is passed on, so the run is not named after this method.
        var run = MatchPlayer.Start(test: test);
        run.Until(() => run.Scene == "Menu");
        run.Seconds(0.5);
        widget = run.World.Assets.Load<T>(template).Copy(run.Find<Node>("MainMenu"));
        run.Frames(2);
        return run;
    }
}
