/*
 * Plays 365 days of results without a board, by reporting each win or loss to the mode controller
 * and then asking the rating controller whether it shows its question. Play moves the clock,
 * answers each question and notes in _asked the day, the wins so far and the losses just before.
 * The tests differ only in the results they feed in and the answer given, and then check the list.
 */
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

/// <summary>
/// Simulates a year of wins and losses, to check how often the game asks for a rating with its shipped configuration.
/// </summary>
public sealed class RateUsFrequencyTests : IDisposable
{
    private const int Days = 365;
    private const int DaysOfRest = 90;
    private const int FirstWins = 5;

    private readonly TestRun _run = MatchPlayer.Start(ratings: true);
    private readonly List<(int Day, int Wins, int LossesBefore)> _asked = [];
    private int _wins;
    private int _losses;

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_player_who_wins_every_day_is_asked_for_a_rating_every_three_months()
    {
        Begin();
        Play(static _ => "W");
        // One win a day makes day 5 the fifth win, and each later question comes 90 days after the
        // last: 5 + 90 = 95, and so on.
        Assert.Equal([5, 95, 185, 275, 365], _asked.Select(asked => asked.Day));
    }

    [Fact]
    public void A_player_who_has_rated_the_game_is_never_asked_again()
    {
        Begin();
        Play(static _ => "WW", answer: "Yes");
        // With two wins a day, the fifth win is the first match of day 3.
        Assert.Equal([(3, 5, 0)], _asked);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Other_players_are_asked_for_a_rating_rarely_and_not_after_several_losses(int seed)
    {
        Begin();
        var random = new Random(seed);
        // A day has 0 to 4 matches, about 60 percent of them won, and the seed makes the year
        // repeatable.
        Play(_ => string.Concat(Enumerable.Range(0, random.Next(5)).Select(_ => random.Next(100) < 60 ? 'W' : 'L')));
        Assert.InRange(_asked.Count, 2, 5);
        Assert.True(_asked[0].Wins >= FirstWins);
        Assert.All(_asked, asked => Assert.InRange(asked.LossesBefore, 0, 1));
        Assert.All(_asked.Zip(_asked.Skip(1)), pair =>
            Assert.True(pair.Second.Day - pair.First.Day >= DaysOfRest, $"{pair}")
        );
    }

    private void Begin() => new MatchPlayer(_run).StartFromMenu();

    /// <param name="matches">Returns the results of a day's matches, W for a win and L for a loss.</param>
    private void Play(Func<int, string> matches, string answer = "No")
    {
        var first = _run.World.Clock.Local;
        var (modes, ratings) = (MatchPlayer.Service<GameModeController>(), MatchPlayer.Service<RateUsController>());
        for (var day = 1; day <= Days; day++)
        {
            // Each day is counted from the same start, so time spent on taps does not add up.
            _run.World.Clock.Local = first.AddDays(day);
            foreach (var match in matches(day))
            {
                if (match == 'L')
                {
                    _losses++;
                    modes.OnLevelFailed(null);
                    Assert.False(ratings.ShowRateDialog(modes.RateUsPlacement));
                    continue;
                }
                _wins++;
                modes.OnLevelCompleted(null);
                // The call both decides and opens the window, so a true result must be answered
                // before the next match.
                if (ratings.ShowRateDialog(modes.RateUsPlacement))
                {
                    _asked.Add((day, _wins, _losses));
                    _run.Tap($"RateUs/Frame/Card/{answer}");
                    _run.Until(() => !_run.Shown<RateUsWindowView>());
                }
                // Cleared only after the question was noted, so _losses holds the losses in a row
                // before this win.
                _losses = 0;
            }
        }
    }
}
