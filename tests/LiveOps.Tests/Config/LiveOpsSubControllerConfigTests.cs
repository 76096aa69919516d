/*
 * Checks how the controller takes in the list of events from the service when a request fails, an
 * answer is broken or an event changes while the player is in it. A test usually offers events,
 * starts a session to load them, changes the offer or the server's answer, and starts another
 * session. Many tests then restart the run, because the result must also hold for the
 * configuration that was saved. One won level of three shows as 33 percent, which proves that the
 * progress was kept.
 */
using System.Text.RegularExpressions;
using KivoChess.Core;

namespace KivoChess.LiveOps.Tests;

/// <summary>The list of events that the service offers.</summary>
public sealed class LiveOpsSubControllerConfigTests
{
    /// <summary>
    /// The waits add up to 510 seconds, so the remaining part of the 1200 seconds shows that no
    /// fifth repetition follows.
    /// </summary>
    [Fact]
    public void A_failed_request_is_repeated_four_times_and_again_in_the_next_session()
    {
        using var world = new EventWorld();
        world.Server.Pages["/event"] = _ => 500;
        world.Server.Asked.Clear();
        world.StartSession();
        List<int> asked = [];
        for (var second = 0; second < 1200; second++)
        {
            // Notes the second in which a new request was seen. This works because requests are
            // far more than a second apart.
            if (world.Server.Count("/event") > asked.Count)
                asked.Add(second);
            world.Wait(1);
        }
        Assert.Equal(5, asked.Count);
        // Pairs each time with the next one to get the gaps, and rounds them down to tens, so that
        // a gap of 34 seconds counts as 30.
        Assert.Equal([30, 60, 120, 300], asked.Zip(asked.Skip(1), (one, next) => (next - one) / 10 * 10));
        // Five failures in one session lead to a single report.
        Assert.Single(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_download_error", StringComparison.Ordinal)
        );
        world.StartSession();
        Assert.Equal(6, world.Server.Count("/event"));
    }

    /// <summary>
    /// The answers are a page that is not JSON, as a hotel network may send it, an object without
    /// content and an object that has only errors.
    /// </summary>
    [Theory]
    [InlineData("<html>Please pay for the hotel's network</html>")]
    [InlineData("{}")]
    [InlineData("""{"errors":["out of order"]}""")]
    public void An_invalid_configuration_changes_nothing(string answer)
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Server.Pages["/event"] = _ => answer;
        world.StartSession();
        Assert.Equal(1, world.Event.Id);
        Assert.Single(world.Controller.Config.Content!);
        // After a restart the event comes from what was saved, so a broken answer must not have
        // been written over it either.
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.True(world.Event.CanShowFullUi);
    }

    [Theory]
    [InlineData("\"content\":[")]
    [InlineData("\"awards\":[")]
    [InlineData("\"content\":[", """{"id":null,"duration":86400000000}""")]
    public void An_invalid_entry_of_the_configuration_does_not_affect_the_others(string list, string gap = "null")
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday);
        // Puts the bad entry in front of the valid ones: "awards":[ becomes "awards":[null, and
        // the rest of the list follows unchanged.
        world.Server.Pages["/event"] = _ => world.Content.Replace(list, $"{list}{gap},", StringComparison.Ordinal);
        world.StartSession();
        world.Game.Win("a");
        world.Game.Win("b");
        // Reward 71 is due after two won levels, so it shows that both the event and its award
        // were read despite the bad neighbour.
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
    }

    /// <summary>
    /// Otherwise another event would replace the current one, and the player could not finish it in time.
    /// </summary>
    [Theory]
    [InlineData("level_pack", "[]")]
    [InlineData("banner_pack", "[]")]
    [InlineData("banner_pack", "{}", "updated_at")]
    [InlineData("analytics_id", "null")]
    [InlineData("awards", "\"none\"")]
    [InlineData("duration", "\"long\"")]
    [InlineData("conditions", "7")]
    public void The_current_event_continues_if_its_newer_description_is_invalid(
        string field,
        string value,
        string? told = null
    )
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z").Offer(2, EventWorld.Yesterday);
        // Gives the first such field the wrong value and moves its real value to the unused key
        // "x", so the text stays valid JSON: "duration":5 would become "duration":"long","x":5.
        world.Server.Pages["/event"] = _ =>
            new Regex($"\"{field}\":").Replace(world.Content, $"\"{field}\":{value},\"x\":", count: 1);
        world.StartSession();
        // The report has to name the field at fault. For a banner pack that is an empty object
        // this is the missing updated_at, which told passes in.
        Assert.Single(world.AnalyticsEvents, report =>
            report.StartsWith("liveops_validation_error", StringComparison.Ordinal)
            && report.Contains(told ?? field, StringComparison.Ordinal)
        );
        // The second restart shows that the first one did not save something worse.
        for (var start = 0; start < 2; start++)
        {
            world.Run.Restart();
            world.Run.Seconds(0.5);
            Assert.Equal((1, 33, true), (world.Event.Id, world.Event.CompletePercent, world.Event.CanShowFullUi));
        }
        world.Game.Win("b");
        Assert.Equal([71u], world.Event.Progress.NotVisitedRewards!.Select(reward => reward.Id));
    }

    [Fact]
    public void A_newer_description_replaces_the_old_one_completely()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z", withBanner: false);
        // Takes the award out of the answer, which leaves an empty list. Nothing of the old
        // description may fill the gaps, neither its banner nor its award.
        world.Server.Pages["/event"] = _ => new Regex("{\"external_id\":71,\"value\":1}").Replace(world.Content, "");
        world.StartSession();
        var known = world.Controller.Config.Find(1)!;
        Assert.Equal(
            (null, 0, "2026-03-19T00:00:00Z"),
            (known.BannerPack, known.CustomAwards!.Awards.Length, known.LevelPack!.UpdatedAt)
        );
    }

    [Fact]
    public void The_saved_configuration_contains_each_pack_once()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        var stored = new GeneralJsonProvider().ToJson(world.Controller.Config);
        // Splitting at a text that occurs once gives two parts.
        Assert.Equal(2, stored.Split("\"url\":\"levels\"").Length);
    }

    /// <summary>
    /// The callback for failures must stay untouched, because the answer did arrive and only the
    /// code that received it threw.
    /// </summary>
    [Fact]
    public void An_exception_in_the_callback_does_not_count_as_a_failed_request()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        List<IFallbackData> blamed = [];
        world.Run.ExpectError("the game stumbled");
        world.Controller.BackendApi.RequestConfig(world.Server.Url + "/event", null, "1", blamed.Add, (_, _) =>
            throw new InvalidOperationException("the game stumbled")
        );
        world.Run.Seconds(0.5);
        Assert.Empty(blamed);
    }

    [Fact]
    public void The_current_event_continues_if_the_service_removes_it()
    {
        using var world = new EventWorld().Offer(1, EventWorld.Yesterday).StartSession();
        world.Game.Win("a");
        world.RemoveOffer(1);
        // Event 2 has the earlier start date, so it would be chosen if the player were not already
        // in event 1.
        world.Offer(2, "2026-03-17T07:00:00Z").StartSession();
        Assert.Equal((1, 33), (world.Event.Id, world.Event.CompletePercent));
    }

    /// <summary>
    /// The numbers are the old start day, the new start day, the new duration and the day of the
    /// return, all counted from March.
    /// </summary>
    [Theory]
    [InlineData(18, 25, 14, 19)]
    [InlineData(19, 20, 14, 19)]
    [InlineData(18, 25, 7, 31)] // the new end date is the same as the old one
    public void The_current_event_continues_if_its_start_date_is_postponed(int begun, int begins, int days, int today)
    {
        using var world = new EventWorld().Offer(1, $"2026-03-{begun}T07:00:00Z").StartSession();
        world.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1");
        world.Game.Win("a");
        world.Offer(1, $"2026-03-{begins}T07:00:00Z", days: days, version: "2026-03-19T00:00:00Z").StartSession();
        world.ComeBackOn($"2026-03-{today} 12:00");
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal((1, 33), (world.Event.Id, world.Event.CompletePercent));
        // The old dates end on 1 or 2 April. A delay of one day may move the end to 3 April, but a
        // start on 25 March with 14 days would end on 8 April, which is out of range.
        Assert.InRange(world.Event.FinishDate, new(2026, 4, 1, 7, 0, 0), new(2026, 4, 3, 7, 0, 0));
    }

    /// <summary>
    /// With 14,000 days event 1 would run for some 38 years and block event 2. The corrected
    /// version ends before 4 April, so event 2 is free to start on the 5th.
    /// </summary>
    [Fact]
    public void A_corrected_duration_lets_the_next_event_start()
    {
        using var world = new EventWorld()
            .Offer(1, EventWorld.Yesterday, days: 14_000)
            .Offer(2, "2026-04-04T07:00:00Z")
            .StartSession();
        world.Event.SetCustomValue(LiveOpsEventProgress.BannerShown, "1");
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        world.ComeBackOn("2026-04-05 12:00");
        world.Run.Restart();
        world.Run.Seconds(0.5);
        Assert.Equal(2, world.Event.Id);
    }
}
