/*
 * Runs PlayingProcess as a real second process, kills it, and copies its files into a new
 * simulated device, where the game must go on. The process prints its home folder first and then
 * the number of moves after each move, and the test reads its output in that order.
 */
using System.Diagnostics;
using System.Globalization;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class KilledGameTests
{
    /// <summary>
    /// Kills the game at some moment. It must continue where it was, and may lose only what it was writing at that
    /// moment.
    /// </summary>
    [Theory]
    [InlineData(2, 0, false)]
    [InlineData(5, 9, false)]
    [InlineData(3, 0, true)]
    public void A_killed_game_continues_from_its_last_complete_save(int moves, int milliseconds, bool isLevel)
    {
        string[] words = isLevel
            ? [typeof(PlayingProcess).Assembly.Location, "level"]
            : [typeof(PlayingProcess).Assembly.Location];
        using var game = Process.Start(new ProcessStartInfo("dotnet", words) { RedirectStandardOutput = true })!;
        var home = game.StandardOutput.ReadLine()!;
        var played = 0;
        for (; moves > 0; moves--)
            played = int.Parse(game.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
        // Serves as a delay, not as a wait for the end: with 9 the process gets a little way into
        // its next move, with 0 it is killed at once.
        game.WaitForExit(milliseconds);
        game.Kill();
        game.WaitForExit();

        using var run = TestRun.Start(
            world =>
            {
                foreach (var file in Directory.GetFiles(home, "*", SearchOption.AllDirectories))
                {
                    var copy = Path.Combine(world.Files.Home, Path.GetRelativePath(home, file));
                    Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                    File.Copy(file, copy);
                }
                // Has to come after the copying and before Begin, so that the app finds the files
                // already settled.
                world.Files.FinishInterruptedChanges();
                new ChessApp().Begin(world);
            },
            DeviceProfile.PhoneShort
        );
        Directory.Delete(home, recursive: true);
        var player = new MatchPlayer(run);
        if (isLevel)
            FifthMode.Begin(run, FifthMode.Level(1, PlayingProcess.Start));
        else
            player.StartFromMenu("Continue");
        // If 10 was printed last, 9 moves are enough. There may also be more, since the process
        // played on until it was killed.
        Assert.True(
            player.Game.MoveHistory.Count >= played - 1,
            $"{played} moves were made, {player.Game.MoveHistory.Count} are left"
        );
        player.Move();
        Assert.Empty(Directory.GetFiles(run.World.Files.Home, "*.damaged*", SearchOption.AllDirectories));
    }
}
