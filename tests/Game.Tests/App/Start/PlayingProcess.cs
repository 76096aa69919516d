namespace KivoChess.Game.Tests;

/// <summary>A program that plays games until it is killed, and prints a line after each move.</summary>
public static class PlayingProcess
{
    /// <summary>First position of the level.</summary>
    public const string Start = "r1bqkbnr/pppp1ppp/2n5/4p3/2B1P3/5N2/PPPP1PPP/RNBQK2R w KQkq - 0 3";

    /// <param name="words">With any argument, a single level is played instead of an ordinary match.</param>
    public static void Main(string[] words)
    {
        using var run = MatchPlayer.Start();
        Console.WriteLine(run.World.Files.Home);
        var player = new MatchPlayer(run) { Strength = 4 };
        if (words.Length == 0)
            player.StartFromMenu();
        else
            FifthMode.Begin(run, FifthMode.Level(1, Start));
        while (!player.IsOver)
        {
            player.Move();
            // Waits until everything is written, because this player moves faster than a person.
            run.World.Files.Finish();
            Console.WriteLine(player.Game.MoveHistory.Count);
        }
    }
}
