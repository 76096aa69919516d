/*
 * Plays the daily challenge from the menu to its rewards, using taps for the way and player.Win or
 * real moves for the level. Two tests also start an ordinary match with MatchPlayer, because it
 * shares the app with the daily levels and must survive them untouched. Results are read from
 * DailyPlayer.Days and the AwardsManager, not from the screen. Most waits are for a state and not
 * for a time, since scenes and windows change over several frames.
 */
using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Native;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>Plays levels of the daily challenge by taps.</summary>
public sealed class DailyChallengeTests
{
    [Fact]
    public void A_month_of_won_days_gives_a_cup_and_does_not_change_the_ordinary_match()
    {
        using var player = new DailyPlayer(now: "2026-02-01 18:00");
        var run = player.Run;
        var classic = new MatchPlayer(run);
        classic.StartFromMenu();
        classic.Move();
        // Waits until it is the player's turn again, so that no later move can change the saved
        // match.
        run.Until(() => classic.MayMove);
        classic.Leave();
        var saved = Saved();
        var awards = ProjectContext.Service<AwardsManager>();

        for (var day = 1; day <= 28; day++)
        {
            // The service is down on the 10th and 11th, and days won then must count like the
            // others.
            if (day == 10)
                player.StopService();
            if (day == 12)
                player.StartService();
            // Moves the clock to the day to be played, which makes "Sheet/Daily" open that day's
            // level.
            run.World.Clock.Local = new(2026, 2, day, 18, 0, 0);
            run.Seconds(1);
            run.Tap("Sheet/Daily");
            player.Win();
            Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(new(2026, 2, day)));
            run.Tap("Safe/Continue");
            // Only the last day completes the month, so the cup window comes once and must be
            // closed before the calendar is reached.
            if (day == 28)
            {
                run.Until(() => run.Shown<DailyChallengeCupWindow>());
                // The cup looks the same as in the calendar when it starts to move.
                Assert.False(run.Find<Node>("CupWindow/Cup/Placeholder").Active);
                run.Seconds(2);
                run.Tap("Safe/Collect");
            }
            // The first visit can show the tutorial over the calendar, so either of the two ends
            // the wait.
            run.Until(() =>
                run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true }
                || run.Shown<DailyChallengeTutorialWindow>()
            );
            run.Seconds(0.5);
            if (run.Shown<DailyChallengeTutorialWindow>())
                run.Back();
            run.Seconds(1);
            run.Tap("Tabs/Main");
            run.Until(() => run.Scene == "Menu" && run.Shown<MainMenuWindowView>());
            run.Seconds(0.5);
        }

        Assert.Equal(saved, Saved());
        // The id is the year times 100 plus the month: 2026 * 100 + 2 = 202602. Single also fails
        // if the month gave a second award.
        var cup = awards.DataManager.Data.ChallengeModels.Single(award => award.AwardId == 202602);
        Assert.Equal((AwardState.Accepted, 28, 28), (cup.State, cup.CurrentValue, cup.RequiredValue));
        run.Tap("Safe/Awards");
        run.Seconds(1.5);
        run.ComparePicture("cup-among-the-awards");

        // Returns the saved games. Won days must not add any.
        (string, string)[] Saved()
        {
            run.World.Files.Finish();
            return
            [
                .. Directory
                    .GetFiles(ApplicationUtils.SaveDirectory)
                    .Where(file =>
                        Path.GetFileName(file).StartsWith(DataKeys.GameSave, StringComparison.Ordinal)
                        || Path.GetFileName(file) == DataKeys.MatchSave
                    )
                    .Order()
                    .Select(file => (Path.GetFileName(file), Convert.ToHexString(File.ReadAllBytes(file)))),
            ];
        }
    }

    /// <summary>The button for this says so before the player clicks it.</summary>
    [Fact]
    public void Deleting_the_data_takes_the_stars_and_awards_and_leaves_the_saved_match()
    {
        using var player = new DailyPlayer(DeviceProfile.Tablet);
        var run = player.Run;
        var classic = new MatchPlayer(run);
        classic.StartFromMenu();
        classic.Move();
        run.Until(() => classic.MayMove);
        // The FEN text holds the whole position, so it can be compared after the restart.
        var position = classic.Game.ChessPosition.FEN;
        classic.Leave();
        run.Tap("Sheet/Daily");
        player.Win();
        run.Tap("Safe/Continue");
        run.Until(() => run.Shown<DailyChallengeTutorialWindow>());
        run.Back();
        run.Seconds(1);
        // One won day gives progress 1 for the day and 1 for the month's award. Without this
        // check, the zeros below could also mean that nothing was ever counted.
        Assert.Equal((1, 1), CountStarsAndProgress());

        ProjectContext.Service<IKivoAppController>().ShowPrivacyPreferences();
        run.Seconds(1);
        run.Tap("Records/Safe/Page/List/Pages/Delete");
        run.Tap("Records/Safe/Page/List/Pages/Sure");
        run.Back();
        // The restart makes the app load what is left on disk, so the zeros do not come from
        // memory alone.
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        run.Seconds(1);
        Assert.Equal((0, 0), CountStarsAndProgress());
        run.Tap("Sheet/Continue");
        run.Until(() => classic.MayMove);
        Assert.Equal(position, classic.Game.ChessPosition.FEN);

        static (float Stars, int AwardProgress) CountStarsAndProgress() =>
            (
                DailyPlayer.Days.GetProgressForDay(new(2026, 3, 19)),
                ProjectContext.Service<AwardsManager>().DataManager.Data.ChallengeModels.Sum(cup => cup.CurrentValue)
            );
    }

    [Fact]
    public void The_level_of_a_Monday_can_be_won()
    {
        // March 16, 2026 is a Monday. The level is played with real moves here and not by
        // player.Win.
        using var player = new DailyPlayer(now: "2026-03-16 12:00", fen: null);
        player.Run.Tap("Sheet/Daily");
        var hands = player.ComeToBoard();
        for (var moves = 0; !player.Run.Shown<DailyChallengeWinScreen>(); moves++)
        {
            // Ends the test with the current position in the message if 80 moves did not win the
            // level.
            Assert.True(moves < 80, hands.Game.ChessPosition.FEN);
            // Either state ends the wait. If it is not the player's turn, the win screen must be
            // showing, so the loop can end.
            player.Run.Until(() => hands.MayMove || player.Run.Shown<DailyChallengeWinScreen>());
            if (!hands.MayMove)
                break;
            hands.Move(Thinker.BestMove(hands.Game.ChessPosition));
            hands.Confirm();
            // A winning move ends the game without another turn, so waiting for MayMove alone
            // would not end.
            player.Run.Until(() => hands.MayMove || !hands.Board.HasGameStarted);
        }
        Assert.Equal(1, DailyPlayer.Days.GetProgressForDay(new(2026, 3, 16)));
    }
}
