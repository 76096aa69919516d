using KivoChess.Game.Tests.Match;

namespace KivoChess.Game.Tests;

/// <summary>A program that plays game after game and says so after each move, until it is killed.</summary>
public static class PlayingProcess
{
    public static void Main()
    {
        using var run = MatchPlayer.Start();
        Console.WriteLine(run.World.Files.Home);
        var player = new MatchPlayer(run) { Strength = 4 };
        player.StartFromMenu();
        while (!player.IsOver)
        {
            player.Move();
            Console.WriteLine(player.Game.MoveHistory.Count);
        }
    }
}
