/*
 * Adds the real board view to the board test, on a screen laid out for a phone or a tablet. The
 * base constructor calls BindViews, which loads the view and binds its marks, pieces and slides;
 * then this constructor builds the screen and points the camera at the field. Tests act through
 * Touch, measure animations with Time and check the result with CheckLooks.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Provides a board with its real pieces, symbols and animations, in an area as large as on the game screen.
/// </summary>
public abstract class BoardViewTest : BoardTest
{
    /// <summary>Seconds of a frame in tests that measure animations.</summary>
    private protected const double Step = 0.01;

    /// <summary>
    /// Assigned in BindViews, as Aids is, while the base constructor is still running. The boxes
    /// and the canvas follow in MakeScreen.
    /// </summary>
    private protected BoardView View = null!;
    private protected HintVisualDataProvider Aids = null!;
    private protected Box Field = null!;
    private protected Box TopEdge = null!;
    private protected Canvas Canvas = null!;

    private protected BoardViewTest(DeviceProfile profile, bool dark = false)
        : base(new() { Profile = profile, Dark = dark })
    {
        World.Clock.SetFixedStep(TestRun.FrameSeconds);
        MakeScreen(dark);
        // Needs the view from BindViews and the boxes from MakeScreen, so it comes after both. The
        // frames that follow let the layout and the camera settle.
        View.Camera.SetCameraPosition(Field, TopEdge);
        Run.Frames(3);
    }

    private protected override void BindViews(ProjectContext services)
    {
        var records = new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        Aids = new(records, new(new(NewModesType.Off)));
        services.Bind(Aids);
        services.Bind(World.Assets.Load<ConfigsHolder>("data/configs"));
        // Works on a copy of the loaded template and initializes it before its marks and piece
        // maker are bound.
        View = World.Assets.Load<BoardView>("board/board").Copy();
        View.Init(Board);
        services.Bind<IBoardMarks>(View.Marks);
        services.Bind(View.PieceMaker);
        services.Bind<IBoardAnimations>(new RealSlides(this));
    }

    /// <summary>Checks that pieces and tiles look normal again after animations and selections.</summary>
    private protected void CheckLooks()
    {
        // Scale and opacity must both be back at 1, so an animation that stopped halfway is
        // noticed.
        Assert.All(Board.Pieces.Values, piece => Assert.Equal((1, 1), (piece.Node.Scale.X, piece.Color.A)));
        // Both sides are null when nothing is selected, so this also checks that the shadow and
        // the colour were taken away.
        Assert.Equal(Board.SelectedPiece, View.SelectedTileShadow.Square);
        Assert.Equal(Board.SelectedPiece, View.Colors.Selected);
        // Checked only without a selection, since a selected piece may be drawn in another order.
        // The row is the square's number divided by 8, so square 12 is in row 1.
        if (Board.SelectedPiece is null)
            Assert.All(Board.Pieces, piece =>
                Assert.Equal(BoardSortingOrders.OfPieceInRow((int)piece.Key / 8), piece.Value.SortingOrder)
            );
    }

    /// <summary>
    /// Taps a square on the screen. <see cref="BoardTest.Tap"/> calls the input manager without the screen.
    /// </summary>
    private protected void Touch(ChessSquare square) => Run.Tap(View.Tiles[(int)square]);

    private protected void Start(string fen) => Start(new ChessGame(ChessPosition.FromFEN(fen)));

    /// <summary>Returns the seconds until the animation calls back. Checks that it calls back only once.</summary>
    private protected double Time(Action<Action> animation, Action<double>? eachStep = null)
    {
        World.Clock.SetFixedStep(Step);
        var ended = 0;
        // Starts one step below zero, so the first frame counts as 0 seconds. An end seen after 36
        // frames gives -0.01 + 36 * 0.01 = 0.35.
        double seconds = -Step;
        double end = 0; // an animation that is started between two frames begins with the next frame
        animation(() => ended++);
        // Goes on for a full second even after the callback, to catch a second one. An animation
        // longer than that fails the check below, because nothing was counted.
        while (seconds < 1)
        {
            Run.Frames(1);
            seconds += Step;
            if (ended > 0 && end == 0)
                end = seconds;
            eachStep?.Invoke(seconds);
        }
        Assert.Equal(1, ended);
        // Rounding removes the small error from adding 0.01 many times, so tests can compare exact
        // values.
        return Math.Round(end, 2);
    }

    /// <summary>
    /// Builds only what the camera and the pictures need: a background, the field with the board's
    /// shadow, and the edge above it. The order of the canvas is -1, which puts it behind canvases
    /// with a higher order.
    /// </summary>
    private void MakeScreen(bool dark)
    {
        var isTablet = World.Screen.Profile == DeviceProfile.Tablet;
        var screen = new Box("Screen");
        Canvas = screen.Add<Canvas>();
        Canvas.ReferenceSize = isTablet ? new(834, 1194) : new(375, 667);
        Canvas.Order = new(-1);
        var background = new Box("Background", screen);
        background.FillParent();
        background.Add<Image>();
        var gradient = background.Add<Gradient>();
        gradient.From = Color.Parse(dark ? "#151D29" : "#F3F6FA");
        gradient.To = Color.Parse(dark ? "#101722" : "#E6ECF4");

        var board = isTablet ? 754f : 359;
        Field = new("Field", screen)
        {
            Anchors = new(new(0.5f, 1), new(0.5f, 1)),
            Pivot = new(0.5f, 1),
            ExtraSize = new(board / 0.98285f),
        };
        // The field is slightly larger than the board, so it is raised by half the difference. On
        // a phone it is 359 / 0.98285 = 365.26 wide, and -148 + 3.13 = -144.87 leaves the board
        // itself 148 below the top.
        Field.Offset = new(0, -(isTablet ? 220 : 148) + (Field.ExtraSize.X - board) / 2);
        TopEdge = new("TopEdge", Field) { Anchors = new(new(0.5f, 1), new(0.5f, 1)) };
        var shadow = new Box("Shadow", Field) { ExtraSize = new(board) };
        foreach (var (drop, blur, alpha) in new[] { (1f, 3f, 0.06f), (6f, 20f, 0.09f) })
        {
            var one = shadow.Add<Shadow>();
            one.Drop = drop;
            one.Blur = blur;
            one.Radius = isTablet ? 14 : 8;
            // A dark theme uses black at three times the opacity, so 0.06 becomes 0.18 and 0.09
            // becomes 0.27.
            one.Color = dark ? new(0, 0, 0, alpha * 3) : Color.Parse("#1C3354").WithAlpha(alpha);
        }
    }

    /// <summary>
    /// Passes moves and promotions on to the view's real animators. The messages call back at once,
    /// so only the slides take time in these tests.
    /// </summary>
    private sealed class RealSlides(BoardViewTest test) : IBoardAnimations
    {
        public void AnimatePieceMove(
            ChessMove move,
            KivoChessPiece piece,
            Vector3 position,
            bool highlightTiles,
            Action onComplete
        ) => test.View.PieceMoveAnimator.Animate(move, piece, position, highlightTiles, onComplete);

        public void AnimatePawnPromotion(
            KivoChessPiece pawn,
            KivoChessPiece newPiece,
            Vector3 position,
            Action onComplete
        ) => test.View.PawnPromotionAnimator.Animate(pawn, newPiece, position, onComplete);

        public void ShowTurnAnimation(bool isPlayerTurn, bool isInstant) { }

        public void TryShowPlayerCheck(Action onComplete) => onComplete();

        public void TryShowOpponentCheck(Action onComplete) => onComplete();

        public void UpdateCheckCount(bool byPlayer, bool check) { }

        public void ShowPlayerCheckmate(Action onComplete) => onComplete();

        public void ShowOpponentCheckmate(Action onComplete) => onComplete();

        public void ShowDraw(Action onComplete) => onComplete();

        public void ShowEmojiWithRandomText(Action onComplete) => onComplete();
    }
}
