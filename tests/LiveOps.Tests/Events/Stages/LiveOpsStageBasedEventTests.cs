/*
 * Checks that progress, stages and medals stay right when the levels of a running event change.
 * The usual path is to win some levels, offer the event again with other levels and a later
 * version, and start a session that downloads them. The new levels only take effect after
 * Run.Restart, so the checks follow it. In the texts for SetLevels a letter is a level and a space
 * begins a new stage. Medals are placed by the number of levels counted across the stages.
 */
using System.Text.RegularExpressions;
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

/// <summary>Progress and medals after the levels of an event have changed.</summary>
public sealed class LiveOpsStageBasedEventTests
{
    [Fact]
    public void Newer_levels_are_used_from_the_next_start_and_keep_the_progress()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        var newer = TestPacks.CreateLevelPack(
            (
                "LiveOpsSequence",
                """{"Levels":[{"S":0,"D":0,"Id":"new"},{"S":0,"D":0,"Id":"a"},{"S":0,"D":1,"Id":"b"}],"Rewards":[{"type":"award","level":3,"value":1}]}"""
            )
        );
        world.Server.Pages["/1/levels"] = _ => new(Body: newer);
        var config = world.Content.Replace("\"url\":\"levels\"", "\"url\":\"levels\"", StringComparison.Ordinal);
        var old =
            $$""""level_pack":{"id":1,"updated_at":"2026-01-01T00:00:00Z","url":"levels","size":{{EventWorld.Levels.Length}}}"""";
        // Replace does nothing if the text is not found, so this makes sure that the new version
        // and size really reach the event.
        Assert.Contains(old, config, StringComparison.Ordinal);
        world.Server.Pages["/event"] = _ =>
            config.Replace(
                old,
                $$""""level_pack":{"id":1,"updated_at":"2026-03-19T00:00:00Z","url":"levels","size":{{newer.Length}}}"""",
                StringComparison.Ordinal
            );
        // The first session downloads the newer levels, and the second shows that starting a
        // session without a restart does not switch to them.
        world.StartSession().StartSession();
        Assert.Equal(["a", "b", "c"], world.Controller.GetAllLevels()!.Select(level => level.LevelId));
        // One request for the old levels and one for the newer ones: the second session did not
        // download them again.
        Assert.Equal(2, world.Server.Count("/1/levels"));

        world.Run.Restart();
        world.Run.Seconds(0.5);
        // Progress follows the level's id, not its position: a was first and is now second, but is
        // still complete. The added level is open because it comes first, and b because a is won.
        Assert.Equal(
            [("new", LiveOpsLevelState.Unlocked), ("a", LiveOpsLevelState.Complete), ("b", LiveOpsLevelState.Unlocked)],
            world.Controller.GetAllLevels()!.Select(level => (level.LevelId, level.State))
        );
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Wrong_levels_that_the_service_withdraws_before_the_next_start_do_not_change_the_progress(
        bool areOnTheirWay
    )
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        world
            .SetLevels("xy", levelsForMedal: 2)
            .Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z")
            .StartSession();
        // Offers the event with its first version again, which withdraws the levels x and y before
        // a restart could put them to use.
        world.Offer(1, EventWorld.Yesterday).StartSession();
        // Imitates a download that ends only after the withdrawal: the wrong levels are saved
        // although the event no longer asks for them.
        if (areOnTheirWay)
            world.Controller.ResourceManager.SaveResource(
                world.Server.Pages["/1/levels"]("").Body!,
                new(LiveOpsResourceType.LevelsPack, 1),
                "2026-03-19T00:00:00Z",
                toUpdate: true
            );
        world.Run.Restart();
        world.Run.Seconds(0.5);
        // One of three levels is won, which is 33 percent. With the two wrong levels only 0, 50 or
        // 100 would be possible.
        Assert.Equal(33, world.Event.CompletePercent);
    }

    /// <summary>The current level is removed, or another one is added before it.</summary>
    [Theory]
    [InlineData("a", "acd", "cd")]
    [InlineData("a", "cab", "cb")]
    [InlineData("", "bc", "bc")]
    public void A_map_event_can_still_be_won_after_levels_are_replaced(string won, string levels, string left)
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        foreach (var level in won)
            world.Game.Win($"{level}");
        world
            .SetLevels(levels, levelsForMedal: 2)
            .Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z")
            .StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        // The order of the letters matters, because winning one level opens the next. In the case
        // "cab", c now stands before the won level a and must be open at once, and b must be open
        // after it.
        foreach (var level in left)
        {
            // The level may be unlocked or already played; it only must not be locked, or the
            // player would be stuck.
            Assert.NotEqual(LiveOpsLevelState.Locked, world.Controller.GetLevel($"{level}")!.State);
            world.Game.Win($"{level}");
        }
        Assert.Equal(Won, world.Event.State);
    }

    /// <summary>
    /// Only the postcard of the current stage is open. The medal is given after the specified number of levels.
    /// </summary>
    [Theory]
    [InlineData("a", "a c", 1, Started, 1)]
    [InlineData("a", "a", 1, Won, 1)]
    [InlineData("ab", "abx c", 3, Started, 0)]
    // If the type of an event changes from a map to postcards, its stages start again.
    [InlineData("ab", "ab c", 2, Started, 0, 0)]
    public void After_levels_are_added_or_removed_the_player_has_the_right_stage_and_medal(
        string won,
        string levels,
        int medal,
        LiveOpsEventState state,
        int stage,
        int type = 1
    )
    {
        // The event starts with the stages "ab c". If only a is won and b is then removed, the
        // first stage is complete without another win, so the stage becomes 1 and the medal is
        // given. If x is added to the won stage "ab", the player returns to stage 0.
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday, type: type).StartSession();
        foreach (var level in won)
            world.Game.Win($"{level}");
        world
            .SetLevels(levels, medal)
            .Offer(1, EventWorld.Yesterday, type: 1, version: "2026-03-19T00:00:00Z")
            .StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        // Stages count from 0, and a finished event points behind its last one: with "a" as the
        // only level, the final stage is 1.
        Assert.Equal((state, stage), (world.Event.State, world.Event.Progress.EventStage));
        // Exactly one medal is expected, whether it was earned before the change or because of it.
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
    }

    /// <summary>
    /// A level is added to a won stage, and is then won or removed. The player has already seen the medal of this
    /// stage.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, false)]
    [InlineData(1, true)]
    public void No_medal_is_given_twice_when_levels_are_added_and_removed(int type, bool isTakenBack)
    {
        using var world = new EventWorld()
            .SetLevels("ab c d", levelsForMedal: 2)
            .Offer(1, EventWorld.Yesterday, type: type)
            .StartSession();
        foreach (var level in "abc")
            world.Game.Win($"{level}");
        // Marks the medal for a and b as seen. From here on, an unseen reward would be a second
        // one.
        world.Event.VisitReward();
        // The medal moves to c, which is already won: it is the fourth level while x exists (a, b,
        // x, c) and the third after x is gone.
        Follow("abx c d", medal: 4, "2026-03-19T00:00:00Z");
        if (isTakenBack)
            Follow("ab c d", medal: 3, "2026-03-19T01:00:00Z");
        else
            world.Game.Win("x");
        // Stage 2 holds d, the only level that is not won. After x is won, the player skips the
        // stage of c instead of playing it again.
        Assert.Equal((2, null), (world.Event.Progress.EventStage, world.Event.Progress.NotVisitedRewards));

        // Each change needs a later version to be downloaded, and then a restart to be used.
        void Follow(string levels, int medal, string version)
        {
            world.SetLevels(levels, medal).Offer(1, EventWorld.Yesterday, type: type, version: version).StartSession();
            world.Run.Restart();
            world.Run.Seconds(0.5);
        }
    }

    [Fact]
    public void A_medal_of_several_stages_is_given_for_each_of_them()
    {
        using var world = new EventWorld();
        var levels = TestPacks.CreateLevelPack(
            (
                "LiveOpsSequence",
                """{"Levels":[{"S":0,"D":0,"Id":"a"},{"S":1,"D":0,"Id":"b"}],"Rewards":[{"type":"award","level":1,"value":1},{"type":"award","level":2,"value":1}]}"""
            )
        );
        world.Server.Pages["/1/levels"] = _ => new(Body: levels);
        // The size must be that of the new pack. The content is read at each request, so the offer
        // made below is included.
        world.Server.Pages["/event"] = _ =>
            world.Content.Replace(
                $"\"size\":{EventWorld.Levels.Length}",
                $"\"size\":{levels.Length}",
                StringComparison.Ordinal
            );
        world.Offer(1, EventWorld.Yesterday).StartSession();
        foreach (var level in (string[])["a", "b"])
        {
            world.Game.Win(level);
            Assert.Equal([71u], world.Event.Progress.NotVisitedRewards?.Select(reward => reward.Id));
            // The first medal is cleared before the next level, so the second check can only
            // succeed if the medal was given again.
            world.Event.VisitReward();
        }
    }

    [Fact]
    public void A_new_stage_before_a_won_one_gives_no_second_medal()
    {
        using var world = new EventWorld().SetLevels("ab c", levelsForMedal: 2);
        world.Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        world.Game.Win("b");
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards?.Select(reward => reward.Id));
        world.Event.VisitReward();
        var levels = TestPacks.CreateLevelPack(
            (
                "LiveOpsSequence",
                """{"Levels":[{"S":0,"D":0,"Id":"x"},{"S":1,"D":0,"Id":"a"},{"S":1,"D":0,"Id":"b"},{"S":2,"D":0,"Id":"c"}],"Rewards":[{"type":"award","level":3,"value":2}]}"""
            )
        );
        world.Server.Pages["/1/levels"] = world.Server.Pages["/2/levels"] = _ => new(Body: levels);
        // The offer must come before the content is read below, because that text is fixed once
        // and has to contain the new version.
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z");
        // The reward's value changes from 1 to 2 here as in the new pack. The braces in ${1} are
        // needed because digits follow: without them, a length of 345 would give $1345, which is
        // no longer group 1.
        var content = Regex.Replace(
            world.Content.Replace("\"value\":1}", "\"value\":2}", StringComparison.Ordinal),
            "(\"url\":\"levels\",\"size\":)[0-9]+",
            $"${{1}}{levels.Length}"
        );
        world.Server.Pages["/event"] = _ => content;
        world.StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        // Proves that the new pack is in use. With the old levels, the last check would succeed
        // without testing anything.
        Assert.Equal(4, world.Event.GetAllLevels()?.Count);
        world.Game.Win("x");
        // The won stage has moved from position 0 to 1, and x now fills position 0. Neither may
        // count as a newly won stage with a medal.
        Assert.Null(world.Event.Progress.NotVisitedRewards);
    }

    [Fact]
    public void If_the_last_stage_is_removed_the_medal_before_it_is_not_given_again()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        world.Game.Win("b");
        world.Event.VisitReward();
        world
            .SetLevels("ab", levelsForMedal: 2)
            .Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z")
            .StartSession();
        world.Run.Restart();
        world.Run.Seconds(0.5);
        // With c gone, the levels that remain are all won, so the event ends at once. The medal
        // for b was already seen and must not come back.
        Assert.Equal((Won, null), (world.Event.State, world.Event.Progress.NotVisitedRewards));
    }
}
