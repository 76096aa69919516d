using System.Net.Sockets;
using KivoChess.Engine;
using KivoChess.Service;

namespace KivoChess.Desktop;

/// <summary>
/// The web services that the game brings along, for a player who has no others. Their address is known before anything can ask;
/// they begin to answer behind the first screen, so that nobody waits for it on their account.
/// </summary>
public sealed class BuiltInService : IDisposable
{
    /// <summary>Where a start leads: a new player into the lesson, all others to the menu.</summary>
    private static readonly string[] _firstScreens = ["Menu", "Game"];

    private readonly WebService _service;

    private BuiltInService(World world)
    {
        _service = new(new()
        {
            Data = Path.Combine(world.Files.Home, "service"),
            Time = new GameTime(world.Clock),
            Problem = problem => world.Log.Error(problem, "service"),
        });
        world.Start(AnswerBehindTheFirstScreen(world));
    }

    public Uri Address => _service.Address;

    /// <summary>Null where the system lets nobody listen: the game is played without a service then.</summary>
    public static BuiltInService? Open(World world)
    {
        try { return new(world); }
        catch (SocketException problem)
        {
            world.Log.Warn($"There is no service in this run: {problem.Message}");
            return null;
        }
    }

    public void Dispose() => _service.Dispose();

    private IEnumerator<Wait> AnswerBehindTheFirstScreen(World world)
    {
        yield return Wait.Until(() => _firstScreens.Contains(world.Scenes.Current));
        yield return Wait.EndOfFrame;
        _service.Start();
        world.Log.Info($"The service answers at {Address}");
    }
}
