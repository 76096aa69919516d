/*
 * Plays 700 random steps and checks after each that no won level and no award has disappeared. Act
 * picks a step by weight and writes it down with Note, so a failed check can name the last steps
 * through Story. Now and then Settle demands that something can be tapped within a limited number
 * of frames. All choices come from one seeded Random, so an extra draw anywhere changes the steps
 * that follow.
 */
using System.Numerics;
using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;
using KivoChess.Game.Tests.Match;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Taps and drags whatever there is in the menu and in an event, while the service comes and goes, days pass and the tablet is turned. It always
/// finds something to go on with, and keeps every level and medal that it has won.
/// </summary>
public sealed class RestlessGuests
{
    /// <summary>
    /// Buttons with one of these words anywhere in their path are left alone, which keeps the
    /// random taps near the event.
    /// </summary>
    private static readonly string[] _elsewhere = ["Settings", "SetUp", "NewGame", "Daily", "Awards"];

    private readonly List<string> _done = [];

    [Theory]
    [InlineData(EventPlayer.OnTheCoast, "phone-short", "en", 1)]
    [InlineData(EventPlayer.OnTheRoad, "tablet", "ar", 2)]
    public void Nothing_a_player_does_stops_an_event_or_loses_a_level(string now, string device, string language, int seed)
    {
        var random = new Random(seed);
        using var player = new EventPlayer(now, TestPacks.WithMates, profile: DeviceProfile.Named(device), language: language);
        var run = player.Run;
        // Keyed by the event's id, because passing days can bring another event whose count starts
        // at 0.
        Dictionary<int, int> levels = [];
        HashSet<uint> medals = [];
        for (var i = 0; i < 700; i++)
        {
            Act();
            run.Frames(random.Next(0, 40));
            if (random.Next(4) == 0) Settle();
            if (EventPlayer.Event is { CanShowFullUi: true } current)
            {
                var count = EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete);
                Assert.True(count >= levels.GetValueOrDefault(current.Id), $"{levels.GetValueOrDefault(current.Id)} levels became {count} after {Story}");
                levels[current.Id] = count;
            }
            HashSet<uint> won = [.. AwardsManager.Instance!.DataManager.Data.EventModels.Select(award => award.AwardId)];
            // Earlier awards must all be among the present ones; new ones may join. Replacing the
            // set then raises the bar for the next step.
            Assert.True(medals.IsSubsetOf(won), $"Lost {string.Join(", ", medals.Except(won))} after {Story}");
            medals = won;
        }
        // Without a single win the checks above would have had nothing to lose.
        Assert.True(levels.Values.Sum() > 0, "He never came to win anything");

        void Act()
        {
            // Cases are tried from the top, and a failed condition passes the number on to the
            // next case that fits. In the menu 0 to 59 opens the event if its banner can be
            // tapped; otherwise these numbers tap a random button. On a device that does not turn,
            // 95 becomes a new day in one of three draws and a new language in the others. 99
            // restarts in one of three draws and else does nothing.
            switch (random.Next(100))
            {
                case < 45 when run.Scene == "Game" && MatchPlayer.IsToConfirm: Tap("Answers/Confirm"); break;
                case < 45 when run.Scene == "Game" && run.World.First<KivoChessGameGUI>() is not null && new MatchPlayer(run) is { MayMove: true } hands: Mate(hands); break;
                case < 60 when run.Scene == "Menu" && run.CanTap("Event/Content/EventBanner/Button"): Tap("Event/Content/EventBanner/Button"); break;
                case < 82: TapAButton(); break;
                case < 85: Drag(); break;
                case < 88: Note("back"); run.Back(); break;
                case < 90: Note("service away"); player.StopService(); break;
                // Stopping first makes this work whether or not the service is running.
                case < 92: Note("service back"); player.StopService(); player.StartService(); break;
                case < 93: Note("no network"); run.Connect(false); break;
                case < 95: Note("network"); run.Connect(true); break;
                case < 96 when run.World.Screen.Profile.Turns: Note("turn"); run.Turn(); break;
                case < 97 when random.Next(3) == 0: Note("a day"); player.ComeBackOn($"{run.World.Clock.Local.AddDays(1):yyyy-MM-dd HH:mm:ss}"); break;
                case < 98: Note("language"); run.Choose(language: random.Next(2) == 0 ? "ar" : "de"); break;
                case < 99: Note("theme"); run.Choose(dark: !run.World.SystemSettings.Dark); break;
                case < 100 when random.Next(3) == 0: Note("restart"); run.Restart(); run.Until(() => run.Scene == "Menu"); break;
            }
        }

        void Mate(MatchPlayer hands)
        {
            Note("move");
            // The FEN holds " w " when White is to move. If the rook cannot go from a1 to a8, the
            // player leaves the level instead of waiting on the board.
            if (hands.Game.ChessPosition.FEN.Contains(" w ", StringComparison.Ordinal) && hands.Game.IsMoveLegal(ChessMove.Parse("a1a8")))
            {
                hands.Touch(ChessSquare.Parse("a1"));
                hands.Touch(ChessSquare.Parse("a8"));
            }
            else Tap("NavBar/Back");
        }

        void Tap(string path)
        {
            // Noted even when the path cannot be tapped, so Story lists attempts and not only
            // successes.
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
            // One tap in eight is repeated. The first may have removed the button, so Alive is
            // asked before CanTap.
            if (random.Next(8) == 0 && button.Alive && run.CanTap(button)) run.Tap(button);
        }

        void Drag()
        {
            Note("drag");
            if (run.World.All<ScrollArea>().FirstOrDefault(area => area.On && run.CanTap(area)) is { } area) run.Drag(area, new Vector2(random.Next(-300, 300), random.Next(-300, 300)), 0.1);
        }

        Button[] Buttons() => [.. run.World.All<Button>().Where(button => button.On && run.CanTap(button) && !_elsewhere.Any(Path(button).Contains))];

        void Settle()
        {
            // An empty screen or a loading scene may last 1500 frames; after that the player
            // counts as stuck.
            for (var frames = 0; Buttons().Length == 0 || SceneHelper.IsSceneLoading; frames++)
            {
                Assert.True(frames < 1500, $"Nothing to tap after {Story}");
                run.Frames(1);
            }
        }
    }

    /// <summary>
    /// Joins the names from the root down to the part, each followed by a slash, for example
    /// "Safe/Play/".
    /// </summary>
    private static string Path(Component part)
    {
        var path = "";
        for (var node = part.Node; node is not null; node = node.Parent) path = $"{node.Name}/{path}";
        return path;
    }

    /// <summary>
    /// The last 14 steps are enough to keep a failure message readable.
    /// </summary>
    private string Story => string.Join(", ", _done.TakeLast(14));

    private void Note(string what) => _done.Add(what);
}
