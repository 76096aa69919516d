/*
 * Feeds match results and questions to RateUsLogicController and checks whether it would ask now
 * and, if not, for which reasons. The phone holds the configuration, the clock and the saved data,
 * while Start builds a new controller on the same phone, much like a restart of the game. What
 * must survive Start therefore has to come from saved data. A decision is cached inside the
 * controller, so a test that changes the conditions calls ClearCachedResponse or Start before it
 * asks again.
 */
using KivoChess.Engine;
using static KivoChess.Offers.RateUsAnalytics;

namespace KivoChess.Offers.Tests;

/// <summary>Tests when a player may be asked for a rating.</summary>
public sealed class RateUsLogicControllerTests : IDisposable
{
    /// <summary>
    /// The value -1 switches off both limits on failures, so other rules decide. It has no comma at
    /// its end; whoever appends settings adds one.
    /// </summary>
    private const string AnyLevel = """ "rate_us_actual_level_error":-1, "rate_us_prev_level_error":-1 """;

    /// <summary>
    /// Without a network, a positive decision also shows that the custom question does not need the
    /// internet.
    /// </summary>
    private readonly Phone _phone = new(network: Reachability.None);
    private RateUsLogicController _logic;

    public RateUsLogicControllerTests() => _logic = Start();

    public void Dispose() => _phone.Dispose();

    [Fact]
    public void The_player_is_asked_after_the_planned_wins_and_then_at_an_interval()
    {
        // The plan is unsorted and has a space on purpose. It leads to questions after wins 3 and
        // 10, and then every 5 wins after the last one: 15 and 20.
        _phone.Configure(""" "rate_us_impression":"10, 3", "rate_us_interval":5 """);
        List<int> asked = [];
        for (var wins = 1; wins <= 21; wins++)
        {
            // A new controller for each win drops the cached decision and proves that the counters
            // are saved.
            _logic = Start();
            _logic.RegisterEvent(RateEventType.Success);
            if (!_logic.NeedShowRateUs().Result)
                continue;
            // Reporting the question moves the plan forward; the next wait counts from this win.
            _logic.RegisterEvent(RateEventType.ShowingRateUs);
            asked.Add(wins);
        }
        Assert.Equal([3, 10, 15, 20], asked);
        // The saved counter is one above the 21 wins. The index stops at 2, just past the two
        // planned numbers, and 20 is the win of the last question.
        Assert.Equal(
            ("22", "2", "20", "{\"Array\":[0,0]}"),
            (
                Stored("rate_showing_count"),
                Stored("rate_actual_impression_index"),
                Stored("rate_last_show_Index"),
                Stored("rate_actual_level_fail_array")
            )
        );
        // The time is saved as the number from DateTime.ToBinary, which keeps whether it is local
        // or UTC, so it is converted before the comparison.
        Assert.Equal(
            _phone.World.Clock.Utc,
            DateTime
                .FromBinary(long.Parse(Stored("rate_time")!, System.Globalization.CultureInfo.InvariantCulture))
                .ToUniversalTime(),
            TimeSpan.FromSeconds(1)
        );
    }

    /// <param name="matches">One letter for each match: W for a win, L for any other result.</param>
    [Theory]
    [InlineData("LLLW LW", 0, 0, "level_failed previous_level_failed")]
    [InlineData("LLLW LW", 1, 2, "previous_level_failed")]
    [InlineData("LLLW LW", 1, 3, "")]
    [InlineData("LLLW LW", -1, -1, "")]
    [InlineData("LLLW W W W", 0, 0, "")] // the failures are too many matches ago
    [InlineData("W L", -1, -1, "level_failed")] // the latest match was not won
    public void The_player_is_not_asked_after_many_failures(
        string matches,
        int mostOnLevel,
        int mostBefore,
        string reasons
    )
    {
        // In "LLLW LW" the level just won had 1 failure and the one before it had 3. With limits 0
        // and 0 both are exceeded; with 1 and 2 only the earlier level is, as 3 > 2; with 1 and 3
        // neither is. Two earlier levels are counted, so the three failures in "LLLW W W W" are
        // out of reach.
        _phone.Configure(
            $""" "rate_us_prev_level_counted":2, "rate_us_actual_level_error":{mostOnLevel}, "rate_us_prev_level_error":{mostBefore} """
        );
        // The spaces only separate levels for the reader.
        foreach (var match in matches.Replace(" ", ""))
            _logic.RegisterEvent(match == 'W' ? RateEventType.Success : RateEventType.Failure);
        Assert.Equal(reasons.Length == 0, _logic.NeedShowRateUs().Result);
        Assert.Equal(reasons, string.Join(' ', _logic.LastFailedReasons));
    }

    [Theory]
    [InlineData(3, 2.0, "crash")]
    [InlineData(3, 4.0, "")]
    [InlineData(3, null, "")]
    [InlineData(0, 0.1, "")]
    [InlineData(int.MaxValue, 4.0, "crash")]
    public void The_player_is_not_asked_soon_after_a_crash(int days, double? since, string reasons)
    {
        // No crash is reported by the phone as -1, which must not be taken for a very recent one.
        _phone.SinceCrash = since is { } passed ? TimeSpan.FromDays(passed) : null;
        // A crash 2 days ago is within 3 days, one 4 days ago is not, and 0 days switches the rule
        // off. int.MaxValue days is more than a TimeSpan can hold, yet must refuse instead of
        // throwing.
        _phone.Configure($""" "rate_us_days_after_crash":{days} """);
        Assert.Equal(reasons.Length == 0, _logic.NeedShowRateUs().Result);
        Assert.Equal(reasons, string.Join(' ', _logic.LastFailedReasons));
    }

    [Fact]
    public void The_next_question_waits_no_matter_which_code_asked_the_last_one()
    {
        _phone.Configure(""" "rate_us_days_after_rate":2 """);
        _logic.RegisterEvent(RateEventType.ShowingRateUsWithoutModule);
        // The new controller knows the time of the question only from saved data.
        _logic = Start();
        // Two days are 48 hours: 47 are too few, and the 2 more added below make 49.
        _phone.World.Clock.Utc += TimeSpan.FromHours(47);
        Assert.False(_logic.NeedShowRateUs().Result);
        Assert.Equal([RateFailedReason.days_after_rate], _logic.LastFailedReasons);
        _logic.ClearCachedResponse();
        _phone.World.Clock.Utc += TimeSpan.FromHours(2);
        Assert.True(_logic.NeedShowRateUs().Result);
    }

    [Theory]
    [InlineData("1971-06-01")]
    [InlineData("2013-05-05")]
    [InlineData("2023-12-30")]
    [InlineData("2026-03-12")]
    [InlineData("2026-04-19")]
    [InlineData("2028-03-19")]
    [InlineData("2038-01-18")]
    public void A_question_under_a_wrong_clock_does_not_prevent_the_next_one(string wrong)
    {
        _phone.Configure(""" "rate_us_days_after_rate":2 """);
        var now = _phone.World.Clock.Utc;
        _phone.World.Clock.Utc = DateTime.Parse(wrong, System.Globalization.CultureInfo.InvariantCulture);
        _logic.RegisterEvent(RateEventType.ShowingRateUsWithoutModule);
        // The right time returns before a new controller reads the saved one. A question saved far
        // in the future would otherwise block the next one until that date.
        _phone.World.Clock.Utc = now;
        Assert.True(Start().NeedShowRateUs().Result);
    }

    [Fact]
    public void The_cached_decision_stays_the_same_until_it_is_cleared()
    {
        _phone.Configure(AnyLevel + """, "rate_us_impression":"1" """);
        // No win yet, while the plan needs one. This refusal is now cached and outlasts the win
        // below.
        Assert.False(_logic.NeedShowRateUs().Result);
        _logic.RegisterEvent(RateEventType.Success);
        Assert.False(_logic.NeedShowRateUs().Result);
        _logic.ClearCachedResponse();
        Assert.True(_logic.NeedShowRateUs().Result);
        // Takes effect without ClearCachedResponse, although the cached decision was positive.
        _logic.AlreadyRated = true;
        Assert.False(_logic.NeedShowRateUs().Result);
    }

    [Fact]
    public void Data_of_an_older_rating_question_is_still_used()
    {
        _phone.Configure(AnyLevel + """, "rate_us_impression":"3,10", "rate_us_days_after_rate":2 """);
        // Nine wins and index 1 point to the second planned number, 10, so a single further win
        // reaches it. The question counts as asked just now, so only the two days of waiting stand
        // in the way.
        RateUsMigrationData old = new(
            SuccessCounter: 9,
            ActualImpressionIndex: 1,
            LastShowSuccess: 3,
            new() { Array = [0, 4] },
            _phone.World.Clock.Utc.ToLocalTime().ToBinary(),
            AlreadyRated: false
        );
        _logic.MigrateFromCustomRate(old);
        // Shows that the migrated data was saved and not only kept in memory.
        _logic = Start();
        _logic.RegisterEvent(RateEventType.Success);
        Assert.False(_logic.NeedShowRateUs().Result);
        Assert.Equal([RateFailedReason.days_after_rate], _logic.LastFailedReasons);
        _logic.ClearCachedResponse();
        _phone.World.Clock.Utc += TimeSpan.FromDays(3);
        Assert.True(_logic.NeedShowRateUs().Result);
        _logic.MigrateFromCustomRate(old with { AlreadyRated = true });
        Assert.False(_logic.NeedShowRateUs().Result);
    }

    [Theory]
    [InlineData(""" "rate_us_enabled":0 """)]
    [InlineData(""" "rate_us_custom_ui":false """)] // the platform's dialog needs the internet
    public void The_player_is_not_asked_if_it_is_disabled_or_needs_the_internet(string config)
    {
        _phone.Configure(config);
        Assert.False(_logic.NeedShowRateUs().Result);
    }

    [Theory]
    [InlineData(""" "rate_us_prev_level_counted":-5 """)]
    [InlineData(""" "rate_us_prev_level_counted":2000000000 """)]
    [InlineData(""" "rate_us_impression":"3,,5", "rate_us_interval":"often" """)]
    public void A_mistake_in_the_configuration_does_not_interrupt_the_end_of_a_match(string config)
    {
        _phone.Configure(config);
        // Registered under the faulty setting, and expected again in the saved list below.
        _logic.RegisterEvent(RateEventType.Failure);
        _logic.RegisterEvent(RateEventType.Success);
        // The player is not asked, because there were failures before this win.
        Assert.False(_logic.NeedShowRateUs().Result);
        _phone.Configure(""" "rate_us_prev_level_counted":1 """);
        _logic.RegisterEvent(RateEventType.Success);
        // The list starts with the level now being played: 0 failures, then 0 for the last win,
        // then 1 for the win before it.
        Assert.Equal("{\"Array\":[0,0,1]}", Stored("rate_actual_level_fail_array"));
    }

    [Fact]
    public void Damaged_saved_data_does_not_interrupt_the_end_of_a_match()
    {
        foreach (
            var key in new[]
            {
                "rate_showing_count",
                "rate_actual_level_fail_array",
                "rate_time",
                "rate_already_rated",
                "rate_last_show_Index",
                "rate_actual_impression_index",
            }
        )
            _phone.World.TextStore.Set(key, "{\"Array\":");
        // The controller from the constructor existed before the data was damaged, so a new one
        // has to read it.
        _logic = Start();
        _logic.RegisterEvent(RateEventType.Success);
        Assert.True(_logic.NeedShowRateUs().Result);
        // The unreadable counter starts again from zero, and the one win makes it 1.
        Assert.Equal(1, _logic.SuccessCounter);
    }

    /// <summary>
    /// One bad or empty item rejects the whole text, not just that item. The default is passed as
    /// 2, 1 and comes back as "1 2", so it is sorted as well.
    /// </summary>
    [Theory]
    [InlineData("10,3, 25", "3 10 25")]
    [InlineData("3,,5", "1 2")]
    [InlineData("3,x", "1 2")]
    [InlineData("", "1 2")]
    [InlineData(null, "1 2")]
    public void The_plan_is_a_list_of_numbers_or_the_default(string? text, string plan) =>
        Assert.Equal(plan, string.Join(' ', RateUsLogicController.GetArrayFromString(text, [2, 1])));

    private string? Stored(string key) => _phone.World.TextStore.Get(key);

    /// <summary>
    /// Shares settings, configuration and native services with earlier controllers; only what those
    /// kept in memory is lost.
    /// </summary>
    private RateUsLogicController Start() =>
        new(_phone.Settings, _phone.Config, new NativeRateUsProviderAndroid(_phone.Utils), new());
}
