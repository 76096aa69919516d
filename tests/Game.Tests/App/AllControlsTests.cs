/*
 * Finds controls that do nothing, by comparing a text description of the screen before and after
 * each click. The test holds a table of screens, each with an action that opens it from the menu.
 * For every control it calls GoHome to reset the shared game, opens the screen again, clicks one
 * control and compares the results of Seen. One run serves all screens of a device, so whatever a
 * click may leave behind has to be undone in GoHome or set by the action that opens the screen.
 */
using System.Text;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>
/// Clicks every control on every screen, each time in a new game. Each click must change something. Otherwise the
/// control is broken or superfluous.
/// </summary>
public sealed class AllControlsTests : IDisposable
{
    /// <summary>
    /// White is to move. The two moves in Play take the queen on g5 and then the bishop on b4, so
    /// each side has lost a piece and it is White's turn again, with a2 to a3 still possible.
    /// </summary>
    private const string Middle = "r4rk1/pp1bbppp/2p2n2/4p1q1/1B2P3/3P1N2/PPP2PPP/RN3RK1 w - - 0 1";
    private const string Settings = "Settings/Frame/Sheet/Safe/Groups/";

    /// <summary>Controls that are already selected, so that a click changes nothing.</summary>
    private static readonly string[] _chosen = ["Rounds/Ground/Sheet/Choices/5"];

    private TestRun _run = null!;
    private MatchPlayer _player = null!;

    /// <summary>
    /// The field is null until the test has started its game, despite its type, so a failure before
    /// that must not cause a second one here.
    /// </summary>
    public void Dispose() => _run?.Dispose();

    [Theory]
    [InlineData("phone")]
    [InlineData("tablet")]
    public void Every_control_changes_something_on_the_screen(string device)
    {
        _run = MatchPlayer.Start(DeviceProfile.Named(device), ratings: true);
        _player = new(_run);
        _run.Until(() => _run.Scene == "Menu");
        (string Screen, Action Open)[] screens =
        [
            ("menu", () => { }),
            ("menu with a match", Save),
            ("new game instead of a saved one", () =>
            {
                // With a match saved, a new game has to be confirmed first, and that question is
                // the screen meant here.
                Save();
                _run.Tap("Sheet/NewGame");
            }),
            ("difficulty", () => _run.Tap("Sheet/NewGame")),
            ("wins", () =>
            {
                _run.Tap("Sheet/NewGame");
                _run.Tap("Levels/Easy");
            }),
            ("settings", OpenSettings),
            ("about", () =>
            {
                OpenSettings();
                _run.Tap(Settings + "Help/About");
            }),
            ("board aids", () =>
            {
                OpenSettings();
                _run.Tap(Settings + "Game/Board");
            }),
            ("records", () =>
            {
                OpenSettings();
                _run.Tap(Settings + "Privacy/Preferences");
            }),
            ("a page to read", () =>
            {
                OpenSettings();
                _run.Tap(Settings + "Help/Help");
            }),
            ("game", Play),
            ("settings in a game", () =>
            {
                Play();
                _run.Tap("NavBar/Settings");
            }),
            ("board aids in a game", () =>
            {
                Play();
                _run.Tap("NavBar/SetUp");
            }),
            ("move to confirm", () =>
            {
                Play();
                _player.Move(new(ChessSquare.A2, ChessSquare.A3));
                _run.Until(() => MatchPlayer.IsToConfirm);
            }),
            ("no undo left", () =>
            {
                Play();
                // GoHome sets the count back to 3, so this does not affect the screens that
                // follow.
                MatchPlayer.Service<GameProfileManager>().UndoCount = 0;
                _run.Tap("TakeBack/Undo");
            }),
            ("promotion", () =>
            {
                // The pawn on b7 can step to the empty square b8, which makes the game ask for the
                // new piece.
                _player.StartFrom("5rk1/1P3ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1");
                _player.Touch(ChessSquare.B7);
                _player.Touch(ChessSquare.B8);
                _run.Until(() => _player.IsAsked);
            }),
            ("end of a round", () => Win(won: 0)),
            ("end of a match", () => Win(won: 2)),
            ("new difficulty", () =>
            {
                Win(won: 2);
                Open<DifficultyUnlockedWindowController, DifficultyUnlockedSettings>(
                    new() { UnlockedDifficulty = DifficultyType.Medium }
                );
            }),
            ("rating", () =>
            {
                Play();
                // The run is shared, so a click on an earlier control may have changed this flag.
                MatchPlayer.Service<RateUsController>().Controller.AlreadyRated = false;
                MatchPlayer.Service<RateUsController>().ShowRateDialogForced(RateUsAnalytics.Placement.core);
            }),
        ];
        List<string> dead = [];
        foreach (var (screen, open) in screens)
        {
            var pressed = 0;
            // The number of controls is known only once the screen is open, so count starts at 1
            // to let the first pass in. With 3 controls, pressed then runs through 0, 1 and 2. The
            // count is read again on each pass, and the check below ends the loop if the screen
            // now has fewer controls.
            for (var count = 1; pressed < count; pressed++)
            {
                GoHome();
                open();
                _run.Seconds(3);
                var controls = Controls();
                Assert.True(controls.Count > 0, $"Nothing can be pressed here: {screen}");
                count = controls.Count;
                if (pressed >= count)
                    break;
                // The name is taken before the click, because the click may destroy the control.
                var (control, name) = (controls[pressed], $"{controls[pressed]}");
                if (_chosen.Any(name.EndsWith))
                    continue;
                var before = Seen(control);
                _run.Tap(control);
                _run.Seconds(1);
                if (Seen(control) == before)
                    dead.Add($"{screen}: {name}");
            }
        }
        // Dead controls are collected rather than asserted one by one, so a single run reports
        // them all.
        Assert.Empty(dead);
    }

    /// <summary>
    /// Lists buttons before toggles, leaving out disabled buttons and whatever cannot be tapped at
    /// the moment. The test picks controls by index across reopened screens, so the order has to
    /// stay the same from one opening to the next.
    /// </summary>
    private List<Node> Controls() =>
        [
            .. _run
                .World.All<Button>()
                .Where(static button => button.State != ButtonState.Disabled)
                .Select(static button => button.Node)
                .Concat(_run.World.All<KivoToggle>().Select(static toggle => toggle.Node))
                .Where(node => _run.CanTap(node)),
        ];

    /// <summary>
    /// Describes everything visible, to notice the effect of a click. Leaves out what may change without a click, such
    /// as positions.
    /// </summary>
    private string Seen(Node control)
    {
        var text = new StringBuilder(_run.Scene);
        // After the click the control may be gone, and its images can no longer be read. The
        // colors are included because some clicks change nothing else.
        if (control.Alive)
            text.AppendJoin(' ', control.AllBelow<Image>().Select(static image => image.Color));
        Add(_run.World.Root);
        return text.ToString();

        // Walks the tree depth first and skips an inactive node with everything below it. The
        // slash closes a node, so nesting counts too: b inside a gives "ab//", while a beside b
        // gives "a/b/".
        void Add(Node node)
        {
            if (!node.Active)
                return;
            text.Append(node.Name).Append(node.Get<Label>()?.Text).Append(node.Get<KivoToggle>()?.State);
            foreach (var child in node.Children)
                Add(child);
            text.Append('/');
        }
    }

    /// <summary>
    /// Returns to a fresh menu from wherever the last click led. The order matters: a running scene
    /// change has to end first, then open pages are closed, then saves and counters are reset, and
    /// only then is the menu loaded, so that it shows the reset state.
    /// </summary>
    private void GoHome()
    {
        _run.Until(() => _run.World.First<SceneFade>() is null || !SceneHelper.IsSceneLoading);
        // The limit of five keeps a page that does not close from blocking the test forever.
        for (var pages = 0; _run.World.SystemPageBackAction is not null && pages < 5; pages++)
        {
            _run.Back();
            _run.Seconds(0.5);
        }
        MatchPlayer.Service<StartNewGameCommand>().DeleteSaves();
        MatchPlayer.Service<GameProfileManager>().UndoCount = 3;
        // After one finished level, the reminder of the board aids would appear.
        MatchPlayer.Service<GameProfileManager>().TotalFinishedLevels = 0;
        SceneHelper.LoadScene(ProjectScenes.Menu);
        // If the game was in the menu already, the condition below could be met by the old scene
        // before the new one is loaded.
        _run.Frames(2);
        _run.Until(() => _run.Scene == "Menu" && _run.Shown<MainMenuWindowView>());
    }

    private void OpenSettings()
    {
        _run.Tap("Safe/Settings");
        _run.Seconds(0.6);
    }

    private void Save()
    {
        Play();
        _player.Leave();
    }

    private void Play() =>
        _player.StartFrom(
            Middle,
            won: 1,
            toWin: 3,
            moves:
            [
                new(new(ChessSquare.F3, ChessSquare.G5), ChessPieceType.Queen),
                new(new(ChessSquare.E7, ChessSquare.B4), ChessPieceType.Queen),
            ]
        );

    /// <summary>
    /// The rook mates on d8, as the king on g8 is shut in by its own pawns. Three wins are needed,
    /// so won: 0 ends only a round, at 1 of 3, while won: 2 ends the match.
    /// </summary>
    private void Win(int won)
    {
        _player.StartFrom("6k1/5ppp/2p5/1p2b3/8/1P3N2/P4PPP/3R2K1 w - - 0 1", won: won, toWin: 3);
        _player.Move(new(ChessSquare.D1, ChessSquare.D8));
        _run.Until(() => _player.IsOver);
        _run.Seconds(2);
    }

    private static void Open<T, TValue>(TValue value)
        where T : class, IWindowController =>
        MatchPlayer.Service<WindowsManager>().Open<T, TValue>(value, isPopup: true);
}
