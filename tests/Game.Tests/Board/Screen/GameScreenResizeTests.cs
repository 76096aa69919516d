/*
 * Resizes the window through a fixed list of sizes while the game plays, and checks in pixels that
 * board, buttons and texts keep their places. Each test plays up to a certain moment and then
 * calls Pull, which checks while things move, or Rest, which waits first and also checks that
 * buttons can be reached. Both pass their check through Check, which adds the window size to a
 * failure. The checks turn world positions into pixels with the camera and compare rectangles. All
 * helpers read _run, so a test must set it first.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

/// <summary>Resizes the window during animations. Every frame must be right, not only the last one.</summary>
public sealed class GameScreenResizeTests : IDisposable
{
    /// <summary>
    /// Allowance for rounding, in pixels of the window and not in world units, so it means the same
    /// at every size.
    /// </summary>
    private const float TolerancePixels = 1;

    /// <summary>
    /// Pull and Rest go through these in order, with jumps between wide and tall windows. Each pass
    /// ends at 1366 by 768, so whatever a test does next happens at that size.
    /// </summary>
    private static readonly Vector2[] _sizes =
    [
        new(1920, 1080),
        new(800, 600),
        new(900, 1400),
        new(2560, 1080),
        new(1000, 1000),
        new(560, 800),
        new(679, 716), // half the screen of a laptop
        new(480, 600),
        new(1024, 768),
        new(3840, 2160),
        new(1366, 768),
    ];

    /// <summary>
    /// The four corners show whether the whole board can be clicked, and D4 stands for the inside.
    /// </summary>
    private static readonly ChessSquare[] _corners =
    [
        ChessSquare.A1,
        ChessSquare.H1,
        ChessSquare.A8,
        ChessSquare.H8,
        ChessSquare.D4,
    ];

    private static readonly string[] _languages = ["en", "de", "es", "fr", "pt", "ru", "ar"];

    private TestRun _run = null!;

    public void Dispose() => _run?.Dispose();

    [Fact]
    public void The_board_stays_in_its_place_during_moves_and_questions()
    {
        _run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(_run);
        player.StartFrom("5rk1/1P3ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 1);
        Rest(CheckGame, "NavBar/Back", "NavBar/Settings", "Actions/TakeBack/Undo");

        // The pawn on b7 reaches the last rank, so one move leads through its animation, the
        // choice of a piece and the confirmation.
        player.Touch(ChessSquare.B7);
        player.Touch(ChessSquare.B8);
        Pull(CheckGame);
        _run.Until(() => player.IsAsked);
        Pull(CheckPromotion);
        Rest(CheckPromotion, "Pieces/Queen", "Pieces/Rook");
        _run.Tap("Pieces/Knight");
        Pull(CheckGame);

        _run.Until(() => MatchPlayer.IsToConfirm);
        Rest(CheckGame, "Answers/Confirm", "Answers/Cancel");
        _run.Tap("Answers/Confirm");
        // Nothing else in this loop waits: the resizes themselves carry the game through the
        // opponent's answer, and each pass checks the board at all sizes.
        while (!player.MayMove)
            Pull(CheckGame);
        Rest(CheckGame, "Actions/TakeBack/Undo");

        // Opens the offer of more undoes. CheckGame leaves out the clicks on the tiles while it is
        // shown, as it covers them.
        MatchPlayer.Service<UndoCountProvider>().GetMoreUndoes();
        Pull(CheckGame);
        Rest(CheckGame, "RewardedPopup/Card/Video", "RewardedPopup/Card/Cancel");
    }

    [Theory]
    [InlineData("ppppppppnnbbrrq")]
    [InlineData("pppnnbbrrqqqqqq")] // five pawns were promoted before they were captured
    public void Fifteen_captured_pieces_of_each_player_have_room_beside_the_board(string pieces)
    {
        _run = MatchPlayer.Start(DeviceProfile.Tablet);
        // Scores of 10 and 14 have two digits and so take up more room beside the captured pieces.
        new MatchPlayer(_run).StartFrom("4k3/4p3/8/8/8/8/4P3/4K3 w - - 0 1", won: 10, lost: 14, toWin: 15);
        var screen = _run.World.First<GameScreenVc>()!;
        // Reports the captures straight to the screen, 15 for each colour, without playing them.
        // Only the type is taken from the letter, as the colour is given separately. In the second
        // row, six queens are the first one and five promoted pawns.
        foreach (var piece in pieces)
        foreach (var color in (ChessColor[])[ChessColor.White, ChessColor.Black])
            screen.OnCapture(ChessPiece.Parse(piece).Type, color);
        Rest(() =>
        {
            CheckGame();
            foreach (var captured in new[] { "Won", "Lost" })
            {
                var ground = OnScreen(_run.Find<Box>($"GameScreen/Safe/{captured}/Ground"));
                AssertInWindow(ground);
                AssertApart(Board, $"GameScreen/Safe/{captured}/Ground");
                foreach (var part in new[] { "NavBar", "You", "YourName", "Computer", "ComputersName", "Score/Goal" })
                    AssertApart(ground, $"GameScreen/Safe/{part}");
            }
            // Overlap works both ways, so one comparison of the two grounds is enough, outside the
            // loop.
            AssertApart(OnScreen(_run.Find<Box>("GameScreen/Safe/Won/Ground")), "GameScreen/Safe/Lost/Ground");
        });
    }

    [Fact]
    public void The_number_of_wins_stays_between_the_players_in_every_language()
    {
        _run = MatchPlayer.Start(DeviceProfile.Tablet);
        new MatchPlayer(_run).StartFrom("4k3/4p3/8/8/8/8/4P3/4K3 w - - 0 1", won: 1, lost: 1);
        foreach (var language in _languages)
        {
            _run.ChangeSystemSettings(language);
            Rest(() =>
            {
                // At some sizes the portraits stand at the same height, at others not. At the same
                // height the text must lie midway: with centres at 100 and 500 it belongs at 300,
                // give or take a pixel. Otherwise it must be centred on the card.
                var text = OnScreen(_run.Find<Box>("GameScreen/Safe/Score/Goal/NeedWins")).Center;
                var (you, computer) = (
                    OnScreen(_run.Find<Box>("GameScreen/Safe/You")).Center,
                    OnScreen(_run.Find<Box>("GameScreen/Safe/Computer")).Center
                );
                if (you.Y == computer.Y)
                    Assert.Equal((you.X + computer.X) / 2, text.X, TolerancePixels);
                else
                    Assert.Equal(OnScreen(_run.Find<Box>("GameScreen/Safe/Card")).Center.X, text.X, TolerancePixels);
            });
        }
    }

    [Fact]
    public void The_tooltip_about_a_check_points_just_above_the_king()
    {
        _run = MatchPlayer.Start(DeviceProfile.Tablet);
        var player = new MatchPlayer(_run);
        player.StartFrom("r4rk1/pp1b1ppp/2p2n2/2b5/4P3/8/PPP4P/RNB2RK1 w - - 0 1");
        // The bishop on c5 gives check to the king on g1. The pawn on a2 can do nothing about it,
        // and touching it brings up the tooltip.
        player.Touch(ChessSquare.A2);
        Pull(CheckGame);
        Rest(() =>
        {
            CheckGame();
            var (tip, tile) = (
                _run.Find<Node>("CheckKingTooltip/Arrow").WorldPosition,
                BoardPlaces.Centre(ChessSquare.G1)
            );
            Assert.Equal(tile.X, tip.X, 3);
            // A square is 0.25 units wide, since eight fill the 2 units of the board. Its upper
            // edge lies 0.125 above the centre, so the arrow must end just beyond it.
            Assert.InRange(tip.Y - tile.Y, 0.145f, 0.165f); // above the cross on the king, which ends at 0.141
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_board_moves_into_its_frame_beside_the_buttons(bool isMatchOver)
    {
        _run = MatchPlayer.Start(DeviceProfile.Tablet);
        if (isMatchOver)
            new ResultPlayer(_run).PlayTo(Ending.Won);
        else
        {
            var player = new MatchPlayer(_run);
            player.StartFrom("6k1/5ppp/8/8/8/8/5PPP/3R2K1 w - - 0 1", won: 1, lost: 1);
            // The rook gives mate on the back rank. That ends the round, which the other branch
            // replaces with a whole match.
            player.Move(new(ChessSquare.D1, ChessSquare.D8));
            _run.Until(() => player.IsOver);
        }
        var button = isMatchOver ? "Result/Safe/Body/Content/Next" : "RoundEnd/Safe/Continue";
        // The board is on its way into the frame, so there is no fixed place to check yet. The
        // pass only makes the sizes change during the flight; the position is checked after it.
        Pull(() => { });
        _run.Seconds(3);
        Rest(
            () =>
            {
                var (frame, board) = (
                    OnScreen(_run.Find<Box>("Preview/Level/Frame")),
                    _run.Find<Node>("Level/Board/PiecesCopyRoot")
                );
                AssertInWindow(frame);
                // The lower left corner of the copied board is (-1, -1) in its own units. It must
                // lie 6 frame units inside the corner of the frame. If a frame 200 units wide
                // covers 300 pixels, one unit is 1.5 pixels and the distance 9 pixels each way.
                var corner = ToPixels(Vector2.Transform(new(-1, -1), board.ToWorld));
                var unit = frame.Width / _run.Find<Box>("Preview/Level/Frame").Size.X;
                AssertNear(new Vector2(frame.Left, frame.Bottom) + new Vector2(6 * unit), corner);
                AssertApart(frame, button);
                AssertApart(frame, isMatchOver ? "Content/Score/Digits" : "Head/Score/Digits");
            },
            button
        );
    }

    [Fact]
    public void The_tutorial_shows_its_squares_with_the_text_beside_them()
    {
        using var learner = new Learner(NewModesType.Off, "tablet");
        var run = learner.Run;
        // The helpers read the field and not the learner, so both must refer to the same run.
        _run = run;
        run.Until(() => Learner.Asked == ChessSquare.E2);
        Pull(CheckGame);
        Rest(() => CheckLesson(ChessSquare.E2));
        learner.Touch(ChessSquare.E2);
        Pull(CheckGame);
        // Touching the pawn adds its two possible targets to the lit squares, so three holes are
        // expected instead of one.
        Rest(() => CheckLesson(ChessSquare.E2, ChessSquare.E3, ChessSquare.E4), "Tutorial/Continue/Button");
        learner.Press("Tutorial/Continue/Button");
        learner.Touch(ChessSquare.E4);
        Pull(CheckGame);
        Rest(CheckGame, "Answers/Confirm");
        // The last language stays set, so the rest of the lesson is checked in Arabic.
        foreach (var language in _languages)
        {
            run.ChangeSystemSettings(language);
            Rest(() => AssertApart(Board, "Toasts/Text/Card"));
        }
        learner.Press("Answers/Confirm");
        // As in the game, the resizes move the time on until the lesson offers its button.
        while (!run.Find<Node>("Tutorial/Continue/Button").ActiveInTree)
            Pull(CheckGame);
        Rest(() => CheckLesson(ChessSquare.E4), "Tutorial/Continue/Button");
        learner.Press("Tutorial/Continue/Button");
        Rest(CheckGame, "Answers/Later", "NavBar/SetUp");
    }

    /// <summary>
    /// Resizes the window in every frame. Checks the picture that is drawn at once during the resize, and the next
    /// frame.
    /// </summary>
    private void Pull(Action check)
    {
        foreach (var size in _sizes)
        {
            // The handler is attached for this one resize only. If it stayed, later resizes would
            // also be checked against this size and report it in their failures.
            _run.World.Screen.Resized += CheckAtOnce;
            _run.Resize(size.X, size.Y);
            _run.World.Screen.Resized -= CheckAtOnce;
            Check(size, check);

            void CheckAtOnce()
            {
                // Without this layout the check would still see the places from before the resize.
                _run.World.LayOutNow();
                Check(size, check);
            }
        }
    }

    /// <summary>
    /// Waits until nothing moves. Then resizes the window, and checks that these buttons can be clicked at every size.
    /// </summary>
    private void Rest(Action check, params string[] buttons)
    {
        // Waits only once, before the first size. After each resize the places must be right
        // without further waiting.
        _run.Seconds(1);
        foreach (var size in _sizes)
        {
            _run.Resize(size.X, size.Y);
            Check(size, () =>
            {
                check();
                foreach (var button in buttons)
                    Assert.True(_run.CanTap(button), $"{button} cannot be reached");
            });
        }
    }

    private static void Check(Vector2 size, Action check)
    {
        try
        {
            check();
        }
        catch (Exception problem)
        {
            // The sizes run in a loop inside one test, so without this text a failure would not
            // tell which window it belongs to.
            throw new TestFailure($"In a window of {size}: {problem.Message}");
        }
    }

    private void CheckGame()
    {
        var board = Board;
        AssertInWindow(board);
        var field = _run.World.First<GameScreenVc>()!.FieldRoot.FieldRect;
        var place = OnScreen(field);
        AssertNear(place.Center, board.Center);
        // The board fills 0.98285 of its field. This fits a field 2.035 world units wide around a
        // board of 2.
        Assert.Equal(place.Width * 0.98285f, board.Width, TolerancePixels);
        var pixels = _run.World.Screen.Pixels;
        // In a window of 800 by 600 the board must be at least 372 pixels wide, which is 0.62 of
        // the shorter side.
        Assert.True(board.Width >= 0.62f * MathF.Min(pixels.X, pixels.Y), "The board is too small for this window");
        foreach (var part in new[] { "NavBar", "You", "YourName", "Computer", "ComputersName", "Actions" })
            AssertApart(board, $"GameScreen/Safe/{part}");
        // Clicks are expected to reach the tiles only when it is the player's turn and nothing
        // lies over the board.
        if (
            !new MatchPlayer(_run).MayMove
            || _run.Shown<RewardedPopupVc>()
            || _run.Shown<GameScreenTooltip>()
            || _run.Shown<OverlayCutout>()
        )
            return;
        foreach (var square in _corners)
            Assert.True(
                _run.CanTap(MatchPlayer.Service<BoardView>().Tiles[(int)square]),
                $"A click does not reach {square}"
            );
    }

    private void CheckPromotion()
    {
        CheckGame();
        AssertApart(Board, "PromotionPopup/Card");
    }

    private void CheckLesson(params ChessSquare[] lit)
    {
        CheckGame();
        // Inactive cutouts are left out. The equal count together with a hole on each lit square
        // shows that no other square is lit. The order of the holes does not matter.
        var holes = _run.Find<Node>("Overlay/Cutouts")
            .Children.OfType<Box>()
            .Where(static hole => hole.Active)
            .Select(OnScreen)
            .ToList();
        Assert.Equal(lit.Length, holes.Count);
        foreach (var square in lit)
            Assert.Contains(holes, hole =>
                Vector2.Distance(hole.Center, ToPixels(BoardPlaces.Centre(square))) < TolerancePixels
            );
        foreach (var hole in holes)
            AssertApart(hole, "Toasts/Text/Card");
        AssertInWindow(OnScreen(_run.Find<Box>("Toasts/Text/Card")));
    }

    private Rect Board
    {
        get
        {
            // The board spans -1 to 1 in the world at any window size; only the camera changes
            // what this means in pixels.
            var (low, high) = (ToPixels(new Vector2(-1)), ToPixels(new Vector2(1)));
            return Rect.Between(low.X, low.Y, high.X, high.Y);
        }
    }

    private Vector2 ToPixels(Vector2 world) => ToPixels(new Vector3(world, 0));

    private Vector2 ToPixels(Vector3 world) => _run.World.Camera.ToPixels(world);

    private Rect OnScreen(Box box)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        box.Corners(corners);
        // Corners 0 and 2 lie opposite each other. Min and Max put them in order, so the rectangle
        // is also right for a box that is mirrored.
        var (a, b) = (ToPixels(corners[0]), ToPixels(corners[2]));
        var (low, high) = (Vector2.Min(a, b), Vector2.Max(a, b));
        return Rect.Between(low.X, low.Y, high.X, high.Y);
    }

    private void AssertInWindow(Rect rect)
    {
        var pixels = _run.World.Screen.Pixels;
        // No tolerance here: a box may touch the edge of the window but not cross it.
        Assert.True(
            rect.Left >= 0 && rect.Bottom >= 0 && rect.Right <= pixels.X && rect.Top <= pixels.Y,
            $"{rect} is not within {pixels}"
        );
    }

    private void AssertApart(Rect rect, string path)
    {
        var other = OnScreen(_run.Find<Box>(path));
        // Two rectangles are apart if one lies wholly beside, above or below the other. Up to one
        // pixel of overlap is accepted: with a right edge at 500, another box may start at 499 but
        // not at 498.
        var isApart =
            other.Right <= rect.Left + TolerancePixels
            || other.Left >= rect.Right - TolerancePixels
            || other.Top <= rect.Bottom + TolerancePixels
            || other.Bottom >= rect.Top - TolerancePixels;
        Assert.True(isApart, $"{path} at {other} overlaps {rect}");
    }

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < TolerancePixels, $"Expected {expected}, found {actual}");
}
