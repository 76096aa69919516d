using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards.Tests;

/// <summary>Lists with all awards that exist.</summary>
public sealed class AwardsTabEventsTests
{
    [Fact]
    public void Only_visible_awards_are_created_and_closing_the_screen_releases_their_pictures()
    {
        using var player = new PlayerWithService();
        var (run, awards) = (player.Run, PlayerWithService.Awards);
        awards.ClaimAwards(
            awards
                .AwardsMetaManager.CachedAwards.Values.Where(award => award.Meta!.Type != "dc")
                .Select(award => new ClaimAwardModel(award.Meta!.AwardId, AwardType.Event, isSyncRequired: false)),
            saveAwardsData: true
        );
        Assert.InRange(awards.GetEventsAwards().Length, 150, 1000); // only the best award of each set is shown
        run.Tap("Safe/Awards");
        run.Seconds(1);
        run.Tap(run.Find<Node>("Kinds/Segments").Children[2]);
        run.Seconds(1);

        var list = run.Find<RowList>("Events/List");
        Scroll(run, list, 20);
        // On a slow machine a response of the service can still arrive during one of the three rounds.
        var (resting, scrolling) = (Scroll(run, list, 0), Enumerable.Range(0, 3).Min(_ => Scroll(run, list, 20)));
        Assert.InRange(scrolling, 0, resting + 14_000); // one new object in each frame would already exceed this limit
        Assert.InRange(awards.PictureUsageCount, 1, 1000);

        run.Tap("Safe/Done");
        run.Seconds(1);
        Assert.Equal(0, awards.PictureUsageCount);
    }

    /// <returns>Number of bytes that were allocated while the list scrolled.</returns>
    private static long Scroll(TestRun run, RowList list, float unitsPerFrame)
    {
        list.ScrollTo(0);
        run.Seconds(1);
        long bytes = 0;
        for (var i = 0; i < 600; i++)
        {
            list.Area.ScrollOffset += new Vector2(0, unitsPerFrame);
            var before = GC.GetAllocatedBytesForCurrentThread();
            run.World.Frame();
            bytes += GC.GetAllocatedBytesForCurrentThread() - before;
            Assert.InRange(run.World.All<EventCellView>().Count(), 1, 30);
        }
        return bytes;
    }
}
