/*
 * Checks how a map is divided into pieces and when its animations report their end. The tests
 * build bare maps through EventPack, set level states or unlock a bridge directly, and let the
 * run's time pass. Callbacks raise counters, so a test sees both that one came and that it came
 * only once.
 */
using KivoChess.Engine;

namespace KivoChess.LiveOps.Tests;

/// <summary>Parts of a map and the animations of its bridges and medals.</summary>
public sealed class MapControllerTests
{
    /// <summary>
    /// pieces lists how many levels each piece holds, ordered by its vertical offset, and adds up
    /// to the number of levels: nine give 3 + 4 + 2, and twelve give 3 + 4 + 4 + 1.
    /// </summary>
    [Theory]
    [InlineData(1, "1")]
    [InlineData(2, "2")]
    [InlineData(3, "2 1")]
    [InlineData(9, "3 4 2")]
    [InlineData(10, "3 4 3")]
    [InlineData(12, "3 4 4 1")]
    public void The_map_of_a_stage_has_a_position_for_each_level(int levels, string pieces)
    {
        var (run, pack) = EventPack.Show("event-road");
        using var _ = run;
        var map = pack.BuildMap([levels]);
        var nodes = run.World.All<MapNode>().OrderBy(node => node.Box.Offset.Y).Select(node => node.LevelsCapacity);
        Assert.Equal(pieces, string.Join(' ', nodes));
        Assert.Equal(levels, map.LevelsCount);
        // Bridges join stages, so a single stage has none.
        Assert.Empty(run.World.All<MapStageBridge>());
        // Stages without any level are refused.
        Assert.Throws<ArgumentException>(() => pack.BuildMap([0, 0]));
    }

    [Fact]
    public void A_bridge_opens_once_and_the_map_scrolls_to_the_next_stage()
    {
        var (run, pack) = EventPack.Show("event-road");
        using var _ = run;
        var map = pack.BuildMap([9, 9]);
        map.GoToBridge(1);
        run.Seconds(0.2);
        var done = 0;
        Assert.True(map.RunUnlockAnimation(0, () => done++));
        run.Seconds(0.5);
        // The first animation is still running, so the second request is refused and its callback
        // must not be called. Otherwise done would be 2 at the end.
        Assert.False(map.RunUnlockAnimation(0, () => done++));
        Assert.Equal(0, done);
        run.Seconds(2);
        Assert.Equal(1, done);
        // Levels 0 to 8 fill the first stage, so 9 is the first one behind the bridge. It must be
        // within reach without further scrolling.
        map.SetLevelState(9, MapLevelStateType.Current);
        run.Frames(1);
        Assert.True(
            run.CanTap(
                run.World.All<MapLevel>()
                    .Single(level =>
                        level.Parent.Box.Offset.Y > map.GetBridgeByIndex(0).Box.Offset.Y
                        && level.Node.Get<Button>()!.Interactable
                    )
                    .RT
            )
        );
        Assert.Equal(0, map.GetBridgeByIndex(0).Node.GetBelow<LockerController>()!.Node.Get<Group>()!.Opacity);
    }

    [Fact]
    public void A_finished_level_calls_back_after_its_medal_has_left()
    {
        var (run, pack) = EventPack.Show("event-road");
        using var _ = run;
        // A medal's number is a count of levels: 2 belongs to the second level, which has index 1.
        var map = pack.BuildMap([9, 9], [2, 12, 18]);
        var (plain, medal) = (0, 0);
        map.SetLevelState(0, MapLevelStateType.Done, isAnimated: true, () => plain++);
        map.SetLevelState(1, MapLevelStateType.Done, isAnimated: true, () => medal++);
        // Level 0 has no medal and calls back at once, before SetLevelState returns. Level 1 waits
        // for its medal, which takes between 0.5 and 0.7 seconds.
        Assert.Equal((1, 0), (plain, medal));
        run.Seconds(0.5);
        Assert.Equal(0, medal);
        run.Seconds(0.2);
        Assert.Equal(1, medal);
        // The medals at 12 and 18 levels remain. Sorting and reversing puts silver before gold,
        // whatever the order in the tree.
        Assert.Equal(
            ["art/medal-silver", "art/medal-gold"],
            run.World.All<BadgeController>()
                .Select(badge => badge.Node.Children[0])
                .Where(node => node.Active)
                .Select(node => node.Get<Image>()!.Picture!.Name)
                .Order(StringComparer.Ordinal)
                .Reverse()
        );
    }
}
