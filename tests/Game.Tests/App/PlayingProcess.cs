namespace KivoChess.Game.Tests;

/// <summary>A program that plays game after game and says so after each move, until it is killed.</summary>
public static class PlayingProcess
{
    /// <summary>Where its level begins.</summary>
    public const string Start = "r1bqkbnr/pppp1ppp/2n5/4p3/2B1P3/5N2/PPPP1PPP/RNBQK2R w KQkq - 0 3";

    /// <param name="words">With a word, a feature's level is played, else an ordinary match.</param>
    public static void Main(string[] words)
    {
        using var run = MatchPlayer.Start();
        Console.WriteLine(run.World.Files.Home);
        var player = new MatchPlayer(run) { Strength = 4 };
        if (words.Length == 0) player.StartFromMenu();
        else FifthMode.Begin(run, FifthMode.Level(1, Start));
        while (!player.IsOver)
        {
            player.Move();
            run.World.Files.Finish();       // who really plays needs longer for a move than the disk
            Console.WriteLine(player.Game.MoveHistory.Count);
        }
    }
}
