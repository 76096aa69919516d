/*
 * Plays the game with random actions to find states in which a player is stuck. Each call of Act
 * draws one action, performs it and then lets some frames pass. Settle fails the test when no
 * button can be tapped for too long, and its message lists the last actions through Story. The
 * service and the date are controlled only through the delegates that the creator sets.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Players;

/// <summary>
/// Taps and drags anything at any time, while the service stops and starts, days pass and the tablet rotates. The
/// player must always be able to continue. Wins levels only by a checkmate on a8.
/// </summary>
/// <param name="elsewhere">Names of controls that are never tapped.</param>
public sealed class RestlessGuest(TestRun run, int seed, params string[] elsewhere)
{
    private const int MaxFramesWithoutButton = 1500;
    private readonly Random _random = new(seed);
    private readonly List<string> _done = [];

    /// <summary>
    /// Actions are drawn independently, so StopService can be called while the service is already
    /// stopped and must accept that. StartService is called only by RestartService, right after
    /// StopService.
    /// </summary>
    public required Action StopService { get; init; }
    public required Action StartService { get; init; }
    public required Action SleepUntilTomorrow { get; init; }

    /// <summary>Returns a component that can be dragged now, or null.</summary>
    public required Func<Component?> Draggable { get; init; }

    /// <summary>A button of the menu that is tapped more often than others.</summary>
    public string Favourite { get; init; } = "";

    /// <summary>The last actions, for messages of failed tests.</summary>
    public string Story => string.Join(", ", _done.TakeLast(14));

    public void Act()
    {
        // The first case whose limit and condition both fit is taken, so a draw whose condition
        // fails moves on to a later case. A draw of 20 confirms or plays a move on the board, taps
        // the favourite in the menu, and otherwise taps any button. The limits must therefore keep
        // rising.
        switch (_random.Next(100))
        {
            case < 45 when run.Scene == "Game" && MatchPlayer.IsToConfirm:
                Tap("Answers/Confirm");
                break;
            case < 45
                when run.Scene == "Game"
                    && run.World.First<KivoChessGameGUI>() is not null
                    && new MatchPlayer(run) is { MayMove: true } hands:
                Mate(hands);
                break;
            case < 60 when run.Scene == "Menu" && Favourite.Length > 0 && run.CanTap(Favourite):
                Tap(Favourite);
                break;
            case < 82:
                TapAButton();
                break;
            case < 85:
                Drag();
                break;
            case < 88:
                Do("back", run.Back);
                break;
            case < 90:
                Do("service away", StopService);
                break;
            case < 92:
                Do("service back", RestartService);
                break;
            case < 93:
                Do("no network", () => run.SetOnline(false));
                break;
            case < 95:
                Do("network", () => run.SetOnline(true));
                break;
            case < 96 when run.World.Screen.Profile.CanRotate:
                Do("turn", run.Rotate);
                break;
            // A draw of 96 sleeps half of the time and otherwise changes the language. On a device
            // that cannot rotate, 95 comes here too.
            case < 97 when _random.Next(2) == 0:
                Do("night", SleepUntilTomorrow);
                break;
            case < 98:
                Do("language", () => run.ChangeSystemSettings(language: _random.Next(2) == 0 ? "ar" : "de"));
                break;
            case < 99:
                Do("theme", () => run.ChangeSystemSettings(dark: !run.World.SystemSettings.Dark));
                break;
            // Two out of three draws of 99 fit no case, so only frames pass.
            case < 100 when _random.Next(3) == 0:
                Do("restart", () => run.Restart());
                run.Until(() => run.Scene == "Menu");
                break;
        }
        run.Frames(_random.Next(0, 40));
        // Settles in only a quarter of the calls, so that other actions can also arrive while a
        // scene is loading.
        if (_random.Next(4) == 0)
            Settle();
    }

    /// <summary>Waits until there is something to tap.</summary>
    public void Settle()
    {
        for (var frames = 0; Buttons().Length == 0 || SceneHelper.IsSceneLoading; frames++)
        {
            Assert.True(frames < MaxFramesWithoutButton, $"Nothing to tap after {Story}");
            run.Frames(1);
        }
    }

    public void RestartService()
    {
        StopService();
        StartService();
    }

    private void Do(string what, Action act)
    {
        // Recorded before the action runs, so that Story also names an action that throws.
        _done.Add(what);
        act();
    }

    private void Mate(MatchPlayer hands)
    {
        var mate = ChessMove.Parse("a1a8");
        // The FEN marks White's turn with "w". If the mate cannot be played now, the player leaves
        // the level instead.
        if (!hands.Game.ChessPosition.FEN.Contains(" w ", StringComparison.Ordinal) || !hands.Game.IsMoveLegal(mate))
        {
            Tap("NavBar/Back");
            return;
        }
        Do("move", () => hands.Touch(mate.Start));
        // If the game asks to confirm the move, a later call of Act does so.
        hands.Touch(mate.End);
    }

    private void Tap(string path)
    {
        if (run.CanTap(path))
            Do(path, () => run.Tap(path));
    }

    private void TapAButton()
    {
        if (Buttons() is not { Length: > 0 } buttons)
            return;
        var button = buttons[_random.Next(buttons.Length)];
        Do($"{button}", () => run.Tap(button));
        // One tap in eight is repeated at once. The first tap may have removed or covered the
        // button, so it is checked again.
        if (_random.Next(8) == 0 && button.Alive && run.CanTap(button))
            run.Tap(button);
    }

    private void Drag()
    {
        if (Draggable() is { On: true } part && run.CanTap(part))
            Do("drag", () => run.Drag(part, new Vector2(_random.Next(-300, 300), _random.Next(-300, 300)), 0.1));
    }

    /// <summary>
    /// An entry of elsewhere excludes each button whose path contains it, so "Sheet" also excludes
    /// the buttons below a node of that name.
    /// </summary>
    private Button[] Buttons() =>
        [
            .. run
                .World.All<Button>()
                .Where(button => button.On && run.CanTap(button) && !elsewhere.Any(PathOf(button).Contains)),
        ];

    /// <summary>
    /// Puts the name of each parent in front, up to the root. The path ends with a slash, as in
    /// "Sheet/Play/".
    /// </summary>
    private static string PathOf(Component part)
    {
        var path = "";
        for (var node = part.Node; node is not null; node = node.Parent)
            path = $"{node.Name}/{path}";
        return path;
    }
}
