/*
 * Changes the packs on the disk during a restart and then plays the current day, to check what the
 * game does with files it cannot use or finds in the old folder. The service is stopped after the
 * restart, so that a fresh download cannot hide the result.
 */
using KivoChess.Core;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengeCacheManagerTests
{
    /// <summary>
    /// Without the month's pack, the game must not start from the usual position, because that win would count for the
    /// day.
    /// </summary>
    [Fact]
    public void A_month_that_was_damaged_on_the_disk_is_downloaded_again()
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        var month = Path.Combine(ApplicationUtils.OpsResources, "com.kivolane.dailychallenge", "3_2026");
        run.Restart(() =>
        {
            // One flipped bit in the middle leaves the length and the name as they were, so only a
            // check of the content can find the damage.
            var pack = File.ReadAllBytes(month);
            pack[pack.Length / 2] ^= 1;
            File.WriteAllBytes(month, pack);
        });
        player.StopService();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        run.Tap("Sheet/Daily");
        run.Until(() => run.Shown<KivoPopupView>());
        // The message must appear over the menu, without any game having been started.
        Assert.Equal("Menu", run.Scene);
        run.Seconds(1);
        run.Tap("Card/Button1");
        run.Seconds(1);
        // With the service back, the same button has to fetch the month and open the day, without
        // another restart.
        player.StartService();
        run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Months_saved_by_an_older_version_can_be_played_without_a_network(bool hasNewFolder)
    {
        using var player = new DailyPlayer();
        var run = player.Run;
        var (old, present) = (
            Path.Combine(ApplicationUtils.PersistentDirectory, "Kivolane", "com.kivolane.dailychallenge"),
            DailyChallengeCacheManager.SavePath
        );
        // Marks the move of the old folder as not done yet. It has to be saved, because the next
        // start reads the flag from the saved data.
        DailyPlayer.Days.Data.IsCompletedFileMigrationFor270 = false;
        DailyPlayer.Days.SaveData();
        run.Restart(() =>
        {
            // Directory.Move needs an existing parent and a target that does not exist yet.
            Directory.CreateDirectory(Path.GetDirectoryName(old)!);
            Directory.Move(present, old);
            // An unusable file in the new folder must not keep the good month in the old one from
            // being taken over.
            if (hasNewFolder)
                File.WriteAllText(Path.Combine(Directory.CreateDirectory(present).FullName, "3_2026"), "half a month");
        });
        player.StopService();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        Assert.False(Directory.Exists(old));
        run.Tap("Sheet/Daily");
        player.Win();
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
    }
}
