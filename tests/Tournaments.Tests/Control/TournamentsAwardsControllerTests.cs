/*
 * Checks what becomes of the medal when a tournament ends. The tests move the clock of the world
 * past the end and then wait until the app has noticed it. One test looks for the saved award, and
 * the other reads the log for the reason why there is none.
 */
using KivoChess.Awards;
using KivoChess.Core;

namespace KivoChess.Tournaments.Tests;

public sealed class TournamentsAwardsControllerTests
{
    [Fact]
    public void A_medal_is_saved_even_if_the_next_tournament_ends_before_it_was_shown()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:30");
        var run = player.Run;
        player.JoinLeaderboard();
        for (var i = 0; i < 20; i++)
            player.FinishRound(250);
        // The player is inside a game when the tournament ends, so the medal has not been shown
        // yet.
        run.Tap("Sheet/Daily");
        run.Until(() => run.Scene == "Game");
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Until(() => CupPlayer.Tournament is { IsFinished: true });
        run.World.Clock.Local = new(2026, 3, 24, 12, 0, 0);
        for (var i = 0; i < 3; i++)
            player.FinishRound(250);
        // The next tournament ends as well, a week later, before the player returns to the menu.
        run.World.Clock.Local = CupPlayer.AfterEnd.AddDays(7);
        player.FinishRound(0);
        player.Restart();
        // The integer division drops the last digit, so any award from 2001160 to 2001169 matches.
        Assert.Contains(ProjectContext.Service<AwardsManager>().DataManager.Data.EventModels, award =>
            award.AwardId / 10 == 200116
        );
    }

    [Fact]
    public void The_log_says_once_why_there_is_no_medal()
    {
        using var player = new CupPlayer(now: "2026-03-22 19:50");
        var run = player.Run;
        List<string> answers = [];
        // Subscribed before the round, and it keeps each matching line, so a repeated answer would
        // make the comparison fail.
        run.World.Log.Written += line =>
        {
            if (line.Text.StartsWith("Why is there no medal?", StringComparison.Ordinal))
                answers.Add(line.Text);
        };
        // One of the three trial games is used, which leaves the two that the message names.
        player.FinishRound(150);
        run.World.Clock.Local = CupPlayer.AfterEnd;
        run.Until(() => CupPlayer.Tournament is { Id: "cup-117" });
        // Leaves time for a second answer, which must not come.
        run.Seconds(5);
        Assert.Equal(
            ["Why is there no medal? cup-116 ended before the player joined the leaderboard: 2 trial games were left."],
            answers
        );
    }
}
