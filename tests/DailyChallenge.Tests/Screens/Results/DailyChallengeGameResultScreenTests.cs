/*
 * Tests what follows the end of a day's game: the screen for a loss or a win, the saved progress,
 * the rating question and the texts. Losses start from a position in which one weak move lets the
 * opponent mate, and wins are played by DailyPlayer. The tests then continue, go back, restart or
 * change the language, and check the screen or progress that results.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Offers;

namespace KivoChess.DailyChallenge.Tests;

public sealed class DailyChallengeGameResultScreenTests
{
    [Theory]
    [InlineData("Sheet/Daily")]
    [InlineData("Tabs/Daily", "Controls/Play")]
    public void A_lost_day_can_be_played_again(params string[] way)
    {
        using var player = new DailyPlayer(fen: DailyPlayer.MatedInOne, played: new() { IsTutorialShown = true });
        var run = player.Run;
        // The banner starts the day with one tap, while the tab needs a second one on Play. The
        // last entry is also the button that must be reachable again at the end.
        foreach (var button in way)
        {
            run.Tap(button);
            run.Seconds(1);
        }
        var hands = player.ComeToBoard();
        // This pawn move does nothing against the threat, so the reply is mate and the day is
        // lost.
        hands.Move(new(ChessSquare.Parse("a2"), ChessSquare.Parse("a3")));
        hands.Confirm();
        run.Until(() => run.Shown<DailyChallengeLoseScreen>());
        run.Seconds(1);
        run.ComparePicture("lost");
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
        run.Tap("Safe/Continue");
        run.Seconds(0.5);
        // Continue starts the same day from its first position, without the moves of the lost
        // game.
        Assert.Empty(player.ComeToBoard().Moves);
        run.Tap("NavBar/Back");
        run.Until(() => run.CanTap(way[^1])); // the screen from which the day was started
    }

    /// <summary>An ad can appear between checkmate and result, and many players close the game there.</summary>
    [Fact]
    public void Closing_the_game_before_the_result_of_a_lost_day_resets_its_progress()
    {
        using var player = new DailyPlayer(fen: DailyPlayer.MatedInOne);
        var run = player.Run;
        run.Tap("Sheet/Daily");
        var (hands, isOver) = (player.ComeToBoard(), false);
        // The handler is added before the move, so that the end of the game cannot be missed.
        MatchPlayer.Service<GameManager>().LevelFinished += _ => isOver = true;
        hands.Move(new(ChessSquare.Parse("a2"), ChessSquare.Parse("a3")));
        hands.Confirm();
        run.Until(() => isOver);
        // The game is over but its result is not shown yet, which proves that the restart falls
        // between the two.
        Assert.False(run.Shown<DailyChallengeLoseScreen>());
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        Assert.Equal(0, DailyPlayer.Days.GetProgressForDay(DailyPlayer.Today));
    }

    /// <summary>
    /// The rating question can appear for the first time after the fifth win, and not before the player has left the
    /// result.
    /// </summary>
    [Theory]
    [InlineData(4)]
    [InlineData(3)] // the fourth win is another day, whose result is closed at once; the fifth one is the day that the test plays
    public void After_a_won_day_the_rating_question_can_appear(int winsBefore)
    {
        using var player = new DailyPlayer(played: new() { IsTutorialShown = true });
        var run = player.Run;
        // Each call counts as one win without a game being played. With 4 calls the game below is
        // the fifth win; with 3 calls it takes two games.
        for (var i = 0; i < winsBefore; i++)
            MatchPlayer.Service<GameModeController>().OnLevelCompleted(null);
        run.Tap("Sheet/Daily");
        if (winsBefore == 3)
        {
            player.Win();
            run.Tap("Safe/Continue");
            run.Until(() => run.World.First<DailyChallengeCalendarWindow>() is { IsSubscribed: true });
            // Today is won already, so the clock moves on by a day to give the calendar a new one
            // to play.
            run.World.Clock.Local = run.World.Clock.Local.AddDays(1);
            run.Seconds(1);
            run.Tap("Controls/Play");
        }
        player.Win();
        run.Until(() => run.Shown<RateUsWindowView>());
        run.Seconds(1);
        run.Tap("RateUs/Frame/Card/No");
        run.Seconds(1);
        // Continue must still work after the question was answered with No.
        run.Tap("Safe/Continue");
    }

    [Fact]
    public void Texts_of_a_won_day_and_a_cup_follow_the_language()
    {
        using var player = new DailyPlayer(now: "2026-02-28 12:00", played: new() { IsTutorialShown = true });
        var run = player.Run;
        for (var day = 1; day < 28; day++)
            DailyPlayer.Days.UpdateProgressForDay(new(2026, 2, day), 1);
        run.Tap("Sheet/Daily");
        player.Win();
        run.ChangeSystemSettings("de");
        // The German name is "Februar", so the English word with its final y can no longer occur
        // if the visible text was translated.
        Assert.DoesNotContain("February", run.Find<Label>("Safe/Description").Text, StringComparison.Ordinal);
        run.Tap("Safe/Continue");
        run.Until(() => run.Shown<DailyChallengeCupWindow>());
        // The language changes while the cup is already visible, so its text has to be built again
        // and not only when the window opens.
        run.ChangeSystemSettings("en");
        Assert.Contains("February", run.Find<Label>("Safe/Texts/Description").Text, StringComparison.Ordinal);
    }
}
