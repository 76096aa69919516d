/*
 * Checks that the app still works when the screens saved on the device are damaged or belong to an
 * older version. Each test lets a player join the leaderboard, changes the saved files in the
 * callback of a restart, and waits until the app shows the expected screen.
 */
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

/// <summary>Saved screens that cannot be used.</summary>
public sealed class TournamentsResourceLoaderTests
{
    [Fact]
    public void A_bundle_that_was_damaged_on_the_device_is_downloaded_again()
    {
        using var player = new CupPlayer();
        var run = player.Run;
        player.JoinLeaderboard();
        // At least one file must have been damaged, otherwise the test would pass without checking
        // anything.
        run.Restart(() => Assert.True(DamageBundle(run) > 0));
        run.Until(() => run.Scene == "Menu");
        run.Until(() => run.CanTap("Sheet/Tournament"));
    }

    /// <summary>
    /// The screens are downloaded again only after the old ones were loaded. The old ones contain templates that this
    /// version cannot read.
    /// </summary>
    [Fact]
    public void A_medal_is_shown_with_screens_of_an_older_version()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:30");
        var run = player.Run;
        player.JoinLeaderboard();
        // These rounds are meant to bring enough points for a medal.
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.ExpectError(OlderPack.Former);
        run.Restart(() => ReplaceScreensByOlderOnes(run));
        run.Until(() => run.Scene == "Menu");
        // Either screen will do, because the older pack is made with templates for both.
        run.Until(() => run.Shown<TournamentsFinishedWithAward>() || run.Shown<TournamentsFinishedWithAwards>());
    }

    /// <summary>
    /// Clears the middle half of each large file and returns the number of files. In a file of 8000
    /// bytes these are the bytes 2000 to 5999. The length stays the same, so a comparison of sizes
    /// cannot reveal the damage.
    /// </summary>
    private static int DamageBundle(TestRun run)
    {
        var files = Directory
            .GetFiles(run.World.Files.Home, "*tournaments*", SearchOption.AllDirectories)
            .Where(static file => new FileInfo(file).Length > 5000)
            .ToArray();
        foreach (var file in files)
        {
            var bytes = File.ReadAllBytes(file);
            Array.Clear(bytes, bytes.Length / 4, bytes.Length / 2);
            File.WriteAllBytes(file, bytes);
        }
        return files.Length;
    }

    /// <summary>
    /// Rebuilds the saved bundle as an older one and writes its new SHA-256 hash, which has 64
    /// hexadecimal digits, into the description beside it. With the former hash, the file would not
    /// match its description. Exactly one bundle must exist, otherwise Single throws.
    /// </summary>
    private static void ReplaceScreensByOlderOnes(TestRun run)
    {
        var file = Directory.GetFiles(run.World.Files.Home, "tournaments", SearchOption.AllDirectories).Single();
        OlderPack.Make(file, "award", "awards");
        var about = file + ".klm";
        File.WriteAllText(
            about,
            Regex.Replace(
                File.ReadAllText(about),
                "[0-9a-fA-F]{64}",
                Convert.ToHexStringLower(SHA256.HashData(File.ReadAllBytes(file)))
            )
        );
    }
}
