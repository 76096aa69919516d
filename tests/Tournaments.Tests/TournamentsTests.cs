using KivoChess.Awards;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Tournaments.Tests;

/// <summary>A tournament from its start on Monday to the medal.</summary>
public sealed class TournamentsTests
{
    [Fact]
    public void Each_game_counts_once_and_the_medals_are_claimed_once()
    {
        using var player = new CupPlayer(now: "2026-03-16 12:00");
        var run = player.Run;
        var points = 0;
        player.Restart(); // no games have been played yet
        for (var i = 0; i < 3; i++)
            player.FinishRound(150);
        Assert.True(run.Shown<TournamentsCalibrationFinishedPopUpVc>());
        player.Restart();
        Assert.False(run.Shown<TournamentsCalibrationFinishedPopUpVc>());

        foreach (var day in Enumerable.Range(17, 6))
        {
            run.World.Clock.Local = new(2026, 3, day, 18, 0, 0);
            if (day == 18)
                player.StopService();
            var score = day == 20 ? 260 : 200;
            for (var i = 0; i < 3; i++, points += score)
                player.FinishRound(score);
            if (day == 18)
                player.Restart(); // games that were played offline are sent at the next start
            Assert.Equal(points, CupPlayer.Tournament!.TotalScore);
        }

        run.World.Clock.Local = CupPlayer.AfterEnd;
        player.FinishRound(100); // after the end of this tournament and before the start of the next one
        run.Until(run.Shown<TournamentsFinishedWithAwards>);
        run.Seconds(1);
        run.ComparePicture("medals");
        player.Restart(); // the popup does not appear again, and the medals are saved
        run.Seconds(3);
        Assert.False(run.Shown<TournamentsFinishedWithAwards>());
        Assert.Equal("cup-117", CupPlayer.Tournament?.Id);
        Assert.Null(CupPlayer.Controller.Data.ProgressCollection.GetProgress<TournamentsEventProgress>("cup-116"));
        var medals = ProjectContext
            .Service<AwardsManager>()
            .DataManager.Data.EventModels.Where(award => award.AwardId / 10 == 200116)
            .ToArray();
        Assert.Equal(2, medals.Length);

        run.World.Clock.Local = new(2026, 3, 23, 0, 0, 0);
        run.Until(() => CupPlayer.Tournament is { State: TournamentState.Active });
        run.Until(() => run.CanTap("Sheet/Tournament"));
        run.Tap("Safe/Awards");
        run.Seconds(1);
        run.Tap(run.Find<Node>("Kinds/Segments").Children[2]);
        run.Seconds(1.5);
        run.ComparePicture("medals-among-the-awards");
    }
}
