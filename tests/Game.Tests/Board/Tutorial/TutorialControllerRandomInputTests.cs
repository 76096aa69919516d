/*
 * Plays the tutorial with seeded random input and checks that it still reaches its end. Each case
 * runs six lessons: a fresh Learner gets up to 400 random actions from Act, with a few frames
 * between them, and Finish then follows the tutorial properly. What Act does is recorded through
 * Note in _done, which names the latest actions in failure messages and also decides in Finish
 * which move lists are acceptable. One Random serves all six lessons, so the input of a later
 * lesson depends on the draws of the earlier ones.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game.Tests;

/// <summary>Follows the tutorial only sometimes. Otherwise touches any control, often twice.</summary>
public sealed class TutorialControllerRandomInputTests : IDisposable
{
    private readonly List<string> _done = [];
    private Learner _learner = null!;
    private Random _random = null!;

    public void Dispose() => _learner?.Dispose();

    [Theory]
    [InlineData(NewModesType.Off, "phone-short", 1)]
    [InlineData(NewModesType.Levels, "tablet", 2)]
    [InlineData(NewModesType.Challenges, "tablet", 3)]
    [InlineData(NewModesType.Challenges, "phone", 4)]
    [InlineData(NewModesType.NoHints, "tablet", 5)]
    public void Random_input_neither_skips_nor_blocks_the_tutorial(NewModesType type, string device, int seed)
    {
        _random = new(seed);
        for (var lessons = 0; lessons < 6; lessons++)
        {
            _learner?.Dispose();
            _learner = new(type, device);
            _done.Clear();
            // Rises in pairs, so the six lessons may restart the app 0, 0, 1, 1, 2 and 2 times.
            var restarts = lessons / 2;
            for (var i = 0; i < 400 && !_learner.Record.TutorialCompleted; i++)
            {
                Act(ref restarts);
                Run.Frames(_random.Next(0, 20));
            }
            Finish();
        }
    }

    private TestRun Run => _learner.Run;

    private void Act(ref int restarts)
    {
        // A case whose guard fails leaves its numbers to the next case that fits: without an asked
        // square 0 to 4 go to Poke, without rotation 20 to 22 change the theme, and without a
        // restart left 25 touches a square.
        switch (_random.Next(100))
        {
            case < 5 when Learner.Asked is { } asked:
                Touch(BoardPlaces.Centre(asked), asked.Name);
                break;
            case < 14:
                Poke();
                break;
            case < 20:
                Note("back key");
                Run.Back();
                break;
            case < 23 when Run.World.Screen.Profile.CanRotate:
                Note("turn");
                Run.Rotate();
                break;
            case < 24:
                Note("theme");
                Run.ChangeSystemSettings(dark: !Run.World.SystemSettings.Dark);
                break;
            case < 25:
                Note("language");
                Run.ChangeSystemSettings(language: _random.Next(2) == 0 ? "ar" : "en");
                break;
            case < 26 when restarts > 0:
                restarts--;
                Note("restart");
                Run.Restart();
                Run.Until(() => Run.Scene == "Game");
                break;
            case < 70:
                Touch(BoardPlaces.Centre((ChessSquare)_random.Next(64)), "a square");
                break;
            default:
                var pixels = Run.World.Screen.Pixels;
                Touch(
                    Run.World.Camera.FromPixels(new(_random.Next((int)pixels.X), _random.Next((int)pixels.Y))),
                    "somewhere"
                );
                break;
        }
    }

    /// <summary>Taps at the position of a button, even if something covers it.</summary>
    private void Poke()
    {
        var buttons = Run.World.All<Button>().Where(button => button.On).ToList();
        if (buttons.Count == 0)
            return;
        // The first tap may destroy the box, so Alive is asked again before the second.
        var box = buttons[_random.Next(buttons.Count)].Box;
        for (var taps = _random.Next(1, 3); taps > 0; taps--)
            if (box.Alive)
                Touch(new(Vector2.Transform(box.Rect.Center, box.ToWorld), 0), box.ToString());
    }

    private void Touch(Vector3 place, string what)
    {
        Note(what);
        Run.Tap(place);
    }

    /// <summary>
    /// Follows the tutorial from the current step to its end, and checks that an ordinary game continues.
    /// </summary>
    private void Finish()
    {
        for (var frames = 0; !_learner.Record.TutorialCompleted; frames++)
        {
            Assert.True(frames < 3000, $"The lesson stands still after {string.Join(", ", _done.TakeLast(30))}");
            // Acts on each thirtieth pass and otherwise lets one frame go by, so that screens and
            // animations can react. The limit of 3000 passes therefore allows 100 attempts.
            if (frames % 30 != 0)
            {
                Run.Frames(1);
                continue;
            }
            if (Learner.Asked is { } asked)
                Run.Tap(BoardPlaces.Centre(asked));
            else if (Run.Shown<SetUpTheBoardScreenVc>())
                Run.Back();
            else if (Run.Shown<TutorialContinueButton>())
                TryTap("Tutorial/Continue/Button");
            else if (Run.Shown<TutorialToastSetUpTheBoard>())
                TryTap("Answers/Later");
            else if (MatchPlayer.IsToConfirm)
                TryTap("Answers/Confirm");
        }
        var moves = string.Join(
            ' ',
            _learner.Board.Game.MoveHistory.Select(done => $"{done.Move.Start.Name}{done.Move.End.Name}")
        );
        // The first three lists must match exactly. Because && binds before ||, the limit of 400
        // notes applies only to the last alternative, a longer list that begins with e2e4 d7d5.
        Assert.True(
            moves is "e2e4 d7d5" or "b2b3 a4a3" or "b2b3 a4a3 f5a5"
                || _done.Count < 400 && moves.StartsWith("e2e4 d7d5 ", StringComparison.Ordinal),
            $"Played {moves} after {string.Join(", ", _done.TakeLast(30))}"
        );
        Run.Seconds(1);
        Assert.False(Run.Shown<OverlayCutout>(), $"Still dark after {string.Join(", ", _done.TakeLast(30))}");
        var player = new MatchPlayer(Run);
        // While a scene is loading, only a scene other than Game ends the wait. The other signs
        // that the game goes on count once loading is over.
        Run.Until(() =>
            Run.Scene != "Game"
            || !SceneHelper.IsSceneLoading
                && (
                    player.MayMove
                    || player.IsOver
                    || MatchPlayer.IsToConfirm
                    || Run.Shown<GameScreenTooltip>()
                    || player.IsAsked
                    || MatchPlayer.Service<WindowsManager>().GetTop() is not GameScreenVc
                )
        );
    }

    private void TryTap(string path)
    {
        // Does nothing if the box is missing or hidden; Finish tries again thirty passes later.
        if (Run.Find<Box>(path) is { ActiveInTree: true } box)
            Run.Tap(new Vector3(Vector2.Transform(box.Rect.Center, box.ToWorld), 0));
    }

    private void Note(string what) => _done.Add(what);
}
