/*
 * Runs 600 rounds of random play against the whole game. In each round Act does one thing, a
 * random number of frames passes, Settle sometimes waits until a button can be tapped, and the won
 * days must still contain those of the round before. The actions are noted in _done, and Story
 * puts the latest into the failure messages. One Random with a fixed seed makes every choice, so
 * an added or removed call to it changes the rest of the run.
 */
using System.Numerics;
using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Game.Tests.Match;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge.Tests;

/// <summary>
/// Taps and drags whatever there is, at any time, while the service comes and goes, nights pass and the tablet is turned. It always finds something
/// to go on with, and keeps what it has won.
/// </summary>
public sealed class RestlessDays
{
    /// <summary>
    /// xUnit creates a new object for each case, so the notes of the two devices do not mix.
    /// </summary>
    private readonly List<string> _done = [];

    [Theory]
    [InlineData("phone-short", "en", 1)]
    [InlineData("tablet", "ar", 2)]
    public void Nothing_a_player_does_stops_the_calendar_or_loses_a_star(string device, string language, int seed)
    {
        var random = new Random(seed);
        using var player = new DailyPlayer(DeviceProfile.Named(device), "2026-02-26 18:00", language, played: Played());
        var run = player.Run;
        HashSet<DateTime> won = [];
        for (var i = 0; i < 600; i++)
        {
            Act();
            // From 0 to 39 frames. With 0 the next action comes before the game has handled the
            // last one.
            run.Frames(random.Next(0, 40));
            if (random.Next(4) == 0) Settle();
            var now = Won();
            // Days may be added but none may disappear. The first round compares with an empty set
            // and takes in the 31 saved days of January.
            Assert.True(won.IsSubsetOf(now), $"Lost {string.Join(", ", won.Except(now))} after {Story}");
            won = now;
        }
        // The random actions may have left the service or the network off, so both are restored
        // before the game has to settle one last time.
        player.StopService();
        player.StartService();
        run.Connect(true);
        Settle();
        // 31 days were already won in January, so at least three more have to be won during the
        // run.
        Assert.True(won.Count > 33, $"Only {won.Count} days");

        void Act()
        {
            // The cases are tried from top to bottom, and a failed condition passes the number on.
            // Outside a game, numbers below 45 also tap a button, which makes 80 of 100; on a
            // device that does not turn, 95 becomes a night. A restart needs 99 and then one
            // chance in three, about two in 600 rounds.
            switch (random.Next(100))
            {
                case < 45 when run.Scene == "Game" && MatchPlayer.IsToConfirm: Tap("Answers/Confirm"); break;
                case < 45 when run.Scene == "Game" && run.World.First<KivoChessGameGUI>() is not null && new MatchPlayer(run) is { MayMove: true } hands: Mate(hands); break;
                case < 80: TapAButton(); break;
                case < 84: Drag(); break;
                case < 88: Note("back"); run.Back(); break;
                case < 90: Note("service away"); player.StopService(); break;
                case < 92: Note("service back"); player.StopService(); player.StartService(); break;
                case < 93: Note("no network"); run.Connect(false); break;
                case < 95: Note("network"); run.Connect(true); break;
                case < 96 when run.World.Screen.Profile.Turns: Note("turn"); run.Turn(); break;
                case < 97: Note("night"); run.World.Clock.Local = run.World.Clock.Local.AddDays(1); break;
                case < 98: Note("language"); run.Choose(language: random.Next(2) == 0 ? "ar" : "de"); break;
                case < 99: Note("theme"); run.Choose(dark: !run.World.SystemSettings.Dark); break;
                case < 100 when random.Next(3) == 0: Note("restart"); run.Restart(); run.Until(() => run.Scene == "Menu"); break;
            }
        }

        // Wins only the position it knows, where the rook gives mate from a1 to a8 behind the
        // pawns. From any other position it goes back.
        void Mate(MatchPlayer hands)
        {
            Note("move");
            if (hands.Game.ChessPosition.FEN.StartsWith("6k1/5ppp/8/8/8/8/5PPP/R", StringComparison.Ordinal)) { hands.Touch(ChessSquare.Parse("a1")); hands.Touch(ChessSquare.Parse("a8")); }
            else Tap("NavBar/Back");
        }

        // The path is noted even if it cannot be tapped at the moment, so Story also shows
        // attempts without effect.
        void Tap(string path)
        {
            Note(path);
            if (run.CanTap(path)) run.Tap(path);
        }

        void TapAButton()
        {
            var buttons = Buttons();
            if (buttons.Length == 0) return;
            var button = buttons[random.Next(buttons.Length)];
            Note($"{button}");
            run.Tap(button);
            // One tap in eight is doubled. The first may have removed or covered the button, so
            // both are checked again.
            if (random.Next(8) == 0 && button.Alive && run.CanTap(button)) run.Tap(button);
        }

        void Drag()
        {
            Note("drag");
            if (run.World.All<PageStrip>().FirstOrDefault(strip => strip.On && run.CanTap(strip)) is { } strip) run.Drag(strip, new Vector2(random.Next(-300, 300), random.Next(-40, 40)), 0.1);
        }

        // The names are searched in the whole path, so buttons inside such a part are left out as
        // well.
        Button[] Buttons() => [.. run.World.All<Button>().Where(button => button.On && run.CanTap(button) && !Path(button).Contains("Settings", StringComparison.Ordinal) && !Path(button).Contains("SetUp", StringComparison.Ordinal) && !Path(button).Contains("NewGame", StringComparison.Ordinal))];

        // Lets single frames pass until a button can be tapped and no scene is loading, and fails
        // after 1500 frames, because the player would be stuck.
        void Settle()
        {
            var frames = 0;
            for (; Buttons().Length == 0 || SceneHelper.IsSceneLoading; frames++)
            {
                Assert.True(frames < 1500, $"Nothing to tap after {Story}");
                run.Frames(1);
            }
        }
    }

    /// <summary>
    /// Climbs from the node to the root and puts each name in front, so the path reads from the
    /// root down and ends with a slash.
    /// </summary>
    private static string Path(Component part)
    {
        var path = "";
        for (var node = part.Node; node is not null; node = node.Parent) path = $"{node.Name}/{path}";
        return path;
    }

    /// <summary>
    /// Days count from 1 and the key gives the first of the month, hence day - 1.
    /// </summary>
    private static HashSet<DateTime> Won() => [.. from month in DailyPlayer.Days.Data.Months!.Values
        from day in Enumerable.Range(1, month.Count) where Constants.IsDone(month[day]) select month.GetDateFromKey().AddDays(day - 1)];

    /// <summary>
    /// A fully won January 2026 as the saved state, so that there are days to lose from the first
    /// round on.
    /// </summary>
    private static DailyChallengeCommonData Played()
    {
        var january = new DailyChallengeMonthData("1_2026", 31) { IsCompletedMonth = true };
        for (var day = 1; day <= january.Count; day++) january[day] = 1;
        return new() { FirstMonthRaw = DailyChallengeCommonData.ToRaw(new(2026, 1, 1)), Months = new() { ["1_2026"] = january } };
    }

    private string Story => string.Join(", ", _done.TakeLast(14));

    private void Note(string what) => _done.Add(what);
}
