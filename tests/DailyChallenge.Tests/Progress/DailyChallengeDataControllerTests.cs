/*
 * Checks the rules for saved progress, from the value of one day up to the cup of a month. The
 * tests give DailyPlayer saved data, report progress with UpdateProgressForDay or by playing, and
 * read it back by day, by month and as the state of a cup. Winning the last open day of a month
 * raises CompletedMonth and accepts its cup; deleting the data must undo all of it, also after a
 * restart.
 */
using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Saved progress of the player's days.</summary>
public sealed class DailyChallengeDataControllerTests
{
    [Fact]
    public void Progress_is_saved_for_valid_days_up_to_today()
    {
        // February 2024 has 29 days, but the saved month only 28. The missing day must count as
        // not won, and the month as incomplete.
        var february = new DailyChallengeMonthData("2_2024", 28);
        for (var day = 1; day <= 28; day++)
            february[day] = 1;
        // An unreadable first month, a key that is no month and a month that is null: the game has
        // to start with them and keep the good entry.
        using var player = new DailyPlayer(
            now: "2024-03-10 12:00",
            played: new()
            {
                FirstMonthRaw = "yesterday",
                Months = new()
                {
                    ["2_2024"] = february,
                    ["no month"] = new("2_2024", 3),
                    ["1_2024"] = null!,
                },
            }
        );
        var days = DailyPlayer.Days;
        Assert.Equal(
            (28, 0),
            (days.GetCompletedDaysForMonth(new(2024, 2, 1)), days.GetProgressForDay(new(2024, 2, 29)))
        );
        // As the saved text is no date, the first month is chosen again, three months before 10
        // March 2024.
        Assert.Equal(new DateTime(2023, 12, 10), days.FirstMonthData.Date);

        DateTime today = new(2024, 3, 10);
        (float Told, float Kept)[] steps = [(-0.3f, 0), (0.5f, 0.5f), (0.2f, 0.2f), (1.5f, 1), (0.5f, 1)];
        // Values are limited to the range from 0 to 1. An open day may fall, from 0.5 to 0.2, but
        // once it has reached 1 a later 0.5 no longer lowers it.
        foreach (var (told, kept) in steps)
        {
            // The hour is ignored: progress reported for nine o'clock is found under the date
            // alone.
            days.UpdateProgressForDay(today.AddHours(9), told);
            Assert.Equal(kept, days.GetProgressForDay(today));
        }
        // Tomorrow cannot be won in advance, so the report is dropped.
        days.UpdateProgressForDay(today.AddDays(1), 1);
        Assert.Equal(0, days.GetProgressForDay(today.AddDays(1)));

        // Days that are not won yet: all 31 of December and of January, one of February, and nine of March.
        Assert.Equal(72, DailyPlayer.Controller.GetAvailableDays());
        // Subscribed only now, so the list holds just what the last missing day causes.
        List<DateTime> full = [];
        days.CompletedMonth += full.Add;
        // A value a tiny step below 1 counts as won, so a rounding error in the sum cannot keep a
        // month open.
        days.UpdateProgressForDay(new(2024, 2, 29), 0.9999995f);
        Assert.Equal([new(2024, 2, 29)], full);
        Assert.Equal(29, DailyPlayer.Controller.GetAllAvailableMonthsDates()[new(2024, 2, 1)]);
        Assert.Equal(
            AwardState.Accepted,
            ProjectContext
                .Service<AwardsManager>()
                .DataManager.Data.ChallengeModels.Single(cup => cup.AwardId == 202402)
                .State
        );
    }

    [Fact]
    public void Removing_the_data_removes_all_won_days_and_cups()
    {
        var march = new DailyChallengeMonthData("3_2026", 31) { [DailyPlayer.Today.Day] = 1 };
        using var player = new DailyPlayer(
            DeviceProfile.Named("tablet"),
            played: new() { Months = new() { ["3_2026"] = march } }
        );
        var run = player.Run;
        Assert.Equal("Done", run.Find<Label>("Daily/Button/Text").Text);
        // The 28 days fill February 2026, which gives the one accepted cup that the deletion has
        // to remove.
        for (var day = 1; day <= 28; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        Assert.Equal(
            1,
            ProjectContext
                .Service<AwardsManager>()
                .DataManager.Data.ChallengeModels.Count(cup => cup.State == AwardState.Accepted)
        );
        ProjectContext.Service<IKivoAppController>().ShowPrivacyPreferences();
        run.Seconds(0.5);
        // Deleting takes two taps, the second one as confirmation.
        run.Tap("Records/Safe/Page/List/Pages/Delete");
        run.Tap("Records/Safe/Page/List/Pages/Sure");
        run.Seconds(1);
        // Checked once in the running game and once after a restart, because the old state could
        // remain in memory or come back from the saved data.
        AssertNothingWon();
        var pack = Path.Combine(DailyChallengeCacheManager.SavePath, "3_2026");
        // An impossible write time serves as a mark: a new download would write the file and
        // replace it.
        File.SetLastWriteTimeUtc(pack, DateTime.UnixEpoch);
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(5);
        AssertNothingWon();
        Assert.Equal(DateTime.UnixEpoch, File.GetLastWriteTimeUtc(pack)); // the month was not downloaded again
        // Splitting gives one piece more than there are matches, hence the minus one.
        Assert.Equal(7, run.Lines("notices").Single().Split("\"dcnot").Length - 1); // one reminder for each day, and none from before

        void AssertNothingWon()
        {
            Assert.Equal(0, DailyPlayer.Days.GetCompletedDaysForMonth(new(2026, 2, 1)));
            Assert.Equal("Play", run.Find<Label>("Daily/Button/Text").Text); // on a tablet the menu stays visible
            Assert.DoesNotContain(ProjectContext.Service<AwardsManager>().DataManager.Data.ChallengeModels, cup =>
                cup.State == AwardState.Accepted
            );
        }
    }

    [Fact]
    public void Undoing_a_capture_reduces_the_progress_of_the_day()
    {
        // The rook on a1 can take the queen on a8. This gives check but not mate, as the king can
        // go to h7, so the day is advanced but not won.
        using var player = new DailyPlayer(fen: "q5k1/5pp1/7p/8/8/8/5PPP/R5K1 w - - 0 1");
        var run = player.Run;
        run.Tap("Sheet/Daily");
        var hands = player.ComeToBoard();
        hands.Move(new(ChessSquare.Parse("a1"), ChessSquare.Parse("a8")));
        hands.Confirm();
        // Waits for the reply of the opponent, after which the progress includes the whole
        // exchange.
        run.Until(() => hands.MayMove);
        Assert.Equal(0.75f, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
        run.Tap("TakeBack/Undo");
        // Undo is finished only when no move is left, so both the capture and the reply have been
        // taken back.
        run.Until(() => hands.MayMove && hands.Moves.Count == 0);
        run.Tap("NavBar/Back");
        run.Until(() => run.Scene == "Menu");
        // The progress falls from 0.75 to 0.05 and not to 0, although the starting position is
        // back on the board.
        Assert.Equal(0.05f, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
    }
}
