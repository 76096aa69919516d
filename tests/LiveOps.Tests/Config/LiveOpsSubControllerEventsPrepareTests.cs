/*
 * Checks which of the offered events the controller starts, and when it starts none. Events are
 * offered first and the session is started afterwards, because the choice is made from the offers
 * known at that point. Conditions can also be met later, by winning matches or by the clock,
 * without a new session. Events that are over or were missed are recorded in the saved progress,
 * which keeps them from being chosen again.
 */
using static KivoChess.LiveOps.LiveOpsEventState;

namespace KivoChess.LiveOps.Tests;

/// <summary>Which of several events is chosen for a player. The date is 19 March, noon.</summary>
public sealed class LiveOpsSubControllerEventsPrepareTests
{
    private const string LastWeek = "2026-03-12T07:00:00Z";
    private const string LastMonth = "2026-02-01T07:00:00Z";
    private const string Tomorrow = "2026-03-20T07:00:00Z";

    /// <summary>
    /// Event 2 began on 12 March, before the other two. It stands in the middle, so neither the
    /// first nor the last place in the list can explain the choice.
    /// </summary>
    [Fact]
    public void The_event_that_starts_first_is_chosen() =>
        AssertChosen(2, world =>
            world.Offer(1, EventWorld.Yesterday).Offer(2, LastWeek).Offer(3, EventWorld.Yesterday)
        );

    /// <summary>
    /// Event 3 began earlier than event 2, so the conditions count for more than the start date
    /// here.
    /// </summary>
    [Fact]
    public void An_event_with_a_condition_of_higher_priority_is_chosen() =>
        AssertChosen(2, world =>
            world
                .Offer(1, EventWorld.Yesterday)
                .Offer(2, conditions: [("days_since_install", "3"), ("sessions_since_install", "2")])
                .Offer(3, LastWeek)
        );

    /// <summary>
    /// Event 3 has neither a start date nor other conditions, and it wins although it is offered
    /// last.
    /// </summary>
    [Fact]
    public void An_event_without_conditions_is_chosen_before_others() =>
        AssertChosen(3, world =>
            world.Offer(1, EventWorld.Yesterday).Offer(2, conditions: ("levels_need", "0")).Offer(3)
        );

    [Fact]
    public void An_invalid_event_does_not_affect_the_others()
    {
        // Events 1 to 3 are rejected for their date, duration and type. Event 4 only has
        // conditions that cannot be read; these are ignored and the event itself remains.
        using var world = new EventWorld()
            .Offer(1, "some day")
            .Offer(2, EventWorld.Yesterday, days: 0)
            .Offer(3, EventWorld.Yesterday, type: 7)
            .Offer(4, EventWorld.Yesterday, conditions: [("levels_need", "many"), ("moon", "full")]);
        // Both values lie at the edge: adding a duration to the last day of year 9999 leaves the
        // range of DateTime, and 99999999999 does not fit into an int. The two events are not
        // chosen, but they are not reported as invalid either.
        world.Offer(5, "9999-12-31T00:00:00Z").Offer(6, conditions: ("days_since_install", "99999999999"));
        world.Run.ExpectError("Can't parse start_date: some day");
        world.Run.ExpectError("Can't parse condition: moon");
        world.Run.ExpectError("levels_need is ignored, because it cannot be 'many'");
        world.StartSession();
        Assert.Equal(4, world.Event.Id);
        string[] wrong = ["start_date", "duration", "seasonal_type"];
        Assert.Equal(
            wrong,
            world
                .AnalyticsEvents.Where(report =>
                    report.StartsWith("liveops_validation_error", StringComparison.Ordinal)
                )
                .Select(report => wrong.Single(word => report.Contains($"\"{word}\"", StringComparison.Ordinal)))
        );
    }

    /// <summary>
    /// The event runs for 8 days from 12 March and ends on 20 March at 07:00, within the 2 days in
    /// which it is hidden from new players. After 13 days a player still counts as new, after 15 no
    /// longer.
    /// </summary>
    [Theory]
    [InlineData(13, false)]
    [InlineData(15, true)]
    public void A_new_player_gets_no_event_that_ends_soon(int daysSinceInstall, bool gets)
    {
        using var world = new EventWorld(installed: new DateTime(2026, 3, 19, 10, 0, 0).AddDays(-daysSinceInstall))
            .Offer(1, LastWeek, days: 8, daysHiddenFromNewPlayers: 2)
            .StartSession();
        Assert.Equal(gets, world.Controller.CurrentEvent is not null);
        Assert.Equal(gets ? Started : Missed, world.SavedProgress.GetProgress<LiveOpsEventProgress>(1)!.State);
    }

    /// <summary>
    /// The wins and sessions come first, so that in the end only the start time is missing. At
    /// 06:59:59 nothing has started, and one second later the event starts by the clock alone.
    /// </summary>
    [Fact]
    public void An_event_starts_when_all_its_conditions_are_met()
    {
        using var world = new EventWorld()
            .Offer(
                1,
                Tomorrow,
                conditions:
                [
                    ("after_completing_tutorial", "true"),
                    ("levels_need", "2"),
                    ("sessions_since_install", "4"),
                ]
            )
            .StartSession();
        world.Game.CompleteTutorial();
        world.Game.WinMatch();
        world.Game.WinMatch();
        world.StartSession().StartSession();
        Assert.Null(world.Controller.CurrentEvent);
        world.ComeBackOn("2026-03-20 06:59:59");
        Assert.Null(world.Controller.CurrentEvent);
        world.Run.Seconds(1);
        Assert.Equal(1, world.Event.Id);
    }

    [Fact]
    public void Only_players_without_an_earlier_event_get_the_start_event()
    {
        // The player installed the game a day ago, which is within the 3 days of the start event,
        // so only the won level is missing.
        using (
            var world = new EventWorld(installed: new(2026, 3, 18))
                .Offer(1, EventWorld.Yesterday)
                .Offer(2, isStartEvent: true, conditions: [("levels_need", "1"), ("max_days_after_install", "3")])
                .StartSession()
        )
        {
            // No other event can start, because the start event comes first and its conditions are not met yet.
            Assert.Null(world.Controller.CurrentEvent);
            world.Game.WinMatch();
            Assert.Equal(2, world.Event.Id);
            world.Run.Seconds(0.5);
            Assert.Equal(Started, world.Controller.GetStartEventState());
        }
        AssertChosen(1, world => world.Offer(1, EventWorld.Yesterday).Offer(2, isStartEvent: true));
    }

    /// <summary>
    /// An event that ended before the player saw it is saved as missed. The newer version with a
    /// current start date has the same number and therefore stays closed.
    /// </summary>
    [Fact]
    public void An_event_that_is_over_never_starts_again()
    {
        using var world = new EventWorld().Offer(1, LastMonth).StartSession();
        Assert.Null(world.Controller.CurrentEvent);
        Assert.Equal([1], world.Controller.GetFinishedEvents());
        Assert.Equal(Missed, world.SavedProgress.GetProgress<LiveOpsEventProgress>(1)!.State);
        world.Offer(1, EventWorld.Yesterday, version: "2026-03-19T00:00:00Z").StartSession();
        Assert.Null(world.Controller.CurrentEvent);
    }

    /// <summary>
    /// The offers must be made before StartSession, which loads them and chooses the event.
    /// </summary>
    private static void AssertChosen(int id, Action<EventWorld> offer)
    {
        using var world = new EventWorld();
        offer(world);
        Assert.Equal(id, world.StartSession().Event.Id);
    }
}
