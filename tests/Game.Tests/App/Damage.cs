/*
 * Overwrites all the files of a game in progress with empty, cut-off or meaningless content and
 * checks that the app restarts and a new match can be played.
 */
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;

namespace KivoChess.Game.Tests;

public sealed class Damage
{
    /// <summary>After a power cut or on a full disk the game asks its first question again, and can be played.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("\0\u0001\u0002 nothing that the game wrote")]
    public void The_app_starts_with_damaged_files(string content)
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        player.Move();
        run.Until(() => player.MayMove);
        run.Back();
        run.Until(() => run.Scene == "Menu");
        // Has to come before the overwriting, or a pending write could replace the damaged
        // content.
        run.World.Files.Finish();
        var files = Directory.GetFiles(run.World.Files.Data, "*", SearchOption.AllDirectories);
        foreach (var file in files) File.WriteAllText(file, content);

        // The expected messages are announced before the restart, since that is when the files are
        // read.
        run.Expect("store was damaged");
        run.Expect("could not be read and is kept as");
        run.Expect("cannot be read and is left out");
        run.Restart();
        run.Tap("Consent/Safe/Page/Answers/No");
        player.StartFromMenu();
        player.Move();
    }
}
