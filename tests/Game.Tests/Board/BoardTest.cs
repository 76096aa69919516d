/*
 * Builds a chess board with its input, saving and services inside a test run, and replaces the
 * parts that draw or belong to the game screen with small doubles. The constructor binds the
 * services, initializes the board and subscribes to its events; a test then calls Start, acts with
 * Tap, lets time pass with Frames or Settle and compares everything with CheckAgreement. Board
 * events and requested animations are noted in Calls in the order they happen. Derived classes can
 * override BindViews to use other views.
 */
using System.Numerics;
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>
/// Provides a board without visible parts, whose clock is controlled by the test. Taps, moves and durations are real.
/// </summary>
public abstract class BoardTest : IDisposable
{
    private protected readonly TestRun Run;
    /// <summary>
    /// Texts of the lines written to the log since construction. A test can check that it is empty,
    /// or that an expected failure was reported.
    /// </summary>
    private protected readonly List<string> Problems = [];
    /// <summary>
    /// Events as short texts in order, such as "player's check" or "ad", so that a test can compare
    /// a whole sequence at once.
    /// </summary>
    private protected readonly List<string> Calls = [];
    private protected readonly KivoChessGameGUI Board;
    private protected readonly GameInputManager Input;
    private protected readonly MoveConfirmProvider Confirm;
    private protected readonly TestHost Host;
    private protected readonly TestAnimations Animations;
    private protected readonly TestMarks Marks = new();
    private protected readonly TutorialDataProvider Tutorial;
    private protected readonly GameSaveProvider Saves;
    /// <summary>
    /// Read by the confirm provider through a function, so a test can change it after construction.
    /// </summary>
    private protected bool Confirming;
    /// <summary>
    /// Null until Start is called. The host's SaveGame and FinishGame and CheckAgreement use it, so
    /// they need a started round.
    /// </summary>
    private protected KivoChessGame Round = null!;

    protected BoardTest()
        : this(new()) { }

    private protected BoardTest(WorldOptions options)
    {
        Run = TestRun.Start(_ => { }, options: options);
        // Shared by the tutorial and the saves, so both work on the same records in the run's save
        // directory.
        var records = new KivoChessBinaryFileDataProvider(ApplicationUtils.SaveDirectory, new KivoChessSerializer());
        Tutorial = new(records) { TutorialCompleted = true };
        Saves = new(records);
        World.Log.Written += line => Problems.Add(line.Text);
        Board = new Node("Board").Add<KivoChessGameGUI>();
        Confirm = new(() => Confirming);
        Input = new(Board, Confirm);
        Host = new(this);
        Animations = new(this);
        var services = new Node("Project").Add<TestProject>();
        services.Bind(Confirm);
        services.Bind(Input);
        services.Bind(Tutorial);
        services.Bind(new DifficultyProvider());
        services.Bind(new AvatarsProvider(new SettingsStore()));
        services.Bind(new NewModesLevelsProvider(NewModesType.Off));
        services.Bind<IRoundHost>(Host);
        // Runs before the constructor of a derived class, but after its field initializers. An
        // override can therefore assign fields, but cannot rely on anything its own constructor
        // sets up.
        BindViews(services);
        // Comes after all bindings, so that the board finds its services, marks and animations.
        Board.Initialize();
        Board.OnWin += result => End("win", result);
        Board.OnLose += result => End("lose", result);
        Board.OnDraw += result => End("draw", result);
        Board.OnCapture += (type, color) => Calls.Add($"captured {color} {type}");
        Board.OnUndoCapture += (type, color) => Calls.Add($"returned {color} {type}");
        Board.OnShowKingTooltip += (square, check) => Calls.Add($"king {square.Name} {check}");
    }

    /// <summary>Binds the services that draw the round. Those of this class draw nothing.</summary>
    private protected virtual void BindViews(ProjectContext services)
    {
        services.Bind<IBoardMarks>(Marks);
        services.Bind<IBoardAnimations>(Animations);
        services.Bind<IPieceMaker>(new TestPieces());
    }

    private protected World World => Run.World;
    private protected ChessGame Game => Board.Game;

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }

    private void End(string how, KivoChessGameResult result)
    {
        // The text holds the outcome and its reason. The locks are dropped afterwards, so that a
        // finished round does not leave the input blocked.
        Calls.Add($"{how} {result.FinishType}");
        Host.UnlockInput();
    }

    /// <summary>
    /// Starts a round from the game's current position. The saved moves are optional and become the
    /// round's list of moves.
    /// </summary>
    private protected void Start(ChessGame game, params IEnumerable<SerializedMove> saved)
    {
        var match = new KivoChessMatch();
        Round = new(0, match, startFromFen: true)
        {
            ChessGame = game,
            StartingFEN = game.ChessPosition.FEN,
            Moves = [.. saved],
        };
        Board.StartGame(match, Round);
    }

    private protected void Frames(int count = 1, double seconds = 0.1)
    {
        // Sets the length of a frame before running any, so three frames with the default step are
        // 0.3 seconds of game time.
        World.Clock.SetFixedStep(seconds);
        Run.Frames(count);
    }

    /// <summary>Runs frames until the player can act or the round is over.</summary>
    private protected void Settle()
    {
        // At most 400 frames of 0.1 seconds, which is 40 seconds of game time. After that the test
        // fails with the board's state instead of running forever.
        for (var i = 0; i < 400; i++)
        {
            // Runs before the first check, so that a move made just before the call has at least
            // one frame to take effect.
            Frames();
            // A finished round counts as settled only when its last animation exists and has
            // stopped. Without an animation the pattern does not match, and only the check below
            // can end the loop.
            if (!Board.HasGameStarted && Board.State.AwaitedAnimation is { IsRunning: false })
                return;
            if (PlayerMayAct && !Host.IsLocked)
                return;
        }
        Assert.Fail(
            $"The board stands still: {Input.State}, turn {Board.State.Turn}, locked {Host.IsLocked}, {Game.ChessPosition.FEN}"
        );
    }

    /// <summary>
    /// True when no awaited animation is running and the player has a promotion to choose, a move
    /// to confirm or a turn to play. The last "or" belongs to the pattern, so both input states
    /// require the player's turn. Locks are not considered here; Settle checks them itself.
    /// </summary>
    private protected bool PlayerMayAct =>
        Board.State.AwaitedAnimation is null or { IsRunning: false }
        && (
            Board.State.Promotion is not null
            || Confirm.IsAnswerAwaited
            || Board.IsPlayerTurn && Input.State is GameInputState.Idle or GameInputState.PieceSelection
        );

    /// <summary>
    /// Sends the taps one after the other without a frame between them, so the second comes while
    /// an animation started by the first is still running.
    /// </summary>
    private protected void Tap(params ReadOnlySpan<ChessSquare> squares)
    {
        foreach (var square in squares)
            Input.Tap(square);
    }

    /// <summary>Checks that the visible pieces, the saved data and the game agree.</summary>
    private protected void CheckAgreement()
    {
        // Pieces are compared by the names of their nodes, so a piece maker must name each node
        // after its chess piece, as TestPieces does.
        var seen = Board.Pieces.ToDictionary(piece => piece.Key, piece => piece.Value.Node.Name);
        Assert.Equal(
            Game.Board.OccupiedSpaces.ToDictionary(space => space.Square, space => space.Piece!.Value.ToString()),
            seen
        );
        foreach (var (square, piece) in Board.Pieces)
        {
            Assert.True(piece.Alive && piece.Node.ActiveInTree, $"{piece.Node.Name} on {square} is hidden");
            Assert.True(
                Vector3.Distance(BoardPlaces.ForPiece(square, Game.Board[square]!.Value.Type), piece.Node.WorldPosition)
                    < 0.0001f,
                $"{piece.Node.Name} stands beside {square}"
            );
        }
        // Finds pieces left in the world that the board no longer knows, such as a captured one
        // that was not removed.
        Assert.Equal(Board.Pieces.Count, World.All<KivoChessPiece>().Count());
        // Moves without a capture hold null here, which OfType leaves out. The rest must match the
        // round's list in the order of capture.
        var captured = Game.MoveHistory.Select(done => done.Capture).OfType<ChessPiece>();
        Assert.Equal(captured.Select(piece => (piece.Type, piece.Color)), Round.CapturedPieces);
        Assert.Equal(Game.ChessPosition.FEN, Board.State.Score.ChessPosition.FEN);
        // While a move waits for its confirmation or the game is over, the turn and the saved
        // moves are not compared. Everything above must agree even then.
        if (Confirm.IsAnswerAwaited || Game.HasGameFinished)
            return;
        Assert.Equal(Game.PlayerTurn, Board.State.Turn);
        Assert.Equal(Game.MoveHistory.Select(done => done.Move), Round.Moves.Select(saved => saved.Move));
    }

    private sealed class TestProject : ProjectContext
    {
        /// <summary>
        /// Left empty, so the project holds only what the constructor and BindViews bind.
        /// </summary>
        protected override void InitContainer() { }
    }

    private protected sealed class TestPieces : IPieceMaker
    {
        public KivoChessPiece Make(ChessPiece piece, Vector3 position)
        {
            var view = new Node(piece.ToString()).Add<KivoChessPiece>();
            view.SetPosition(position);
            return view;
        }
    }

    /// <summary>
    /// Stands in for the game screen around the board: it counts input locks, saves the round and
    /// shows ads. The input is blocked while at least one lock is held.
    /// </summary>
    private protected sealed class TestHost(BoardTest test) : IRoundHost
    {
        private readonly List<object> _locks = [];

        public bool IsBoardOnTop => true;
        public bool IsAdDue { get; set; }
        public bool ShouldAnnounceAd { get; set; }
        public bool IsLocked => _locks.Count > 0;
        /// <summary>
        /// Ends the ad at once by default. A test can keep the given action and call it later to
        /// stretch the ad over several frames.
        /// </summary>
        public Action<Action> Ad { get; set; } = end => end();

        public IDisposable LockInput()
        {
            var taken = new Lock(this);
            _locks.Add(taken);
            // Only the first lock blocks the input. With two locks, disposing one leaves the input
            // blocked, and disposing the other frees it.
            if (_locks.Count == 1)
                test.Input.Block();
            return taken;
        }

        public void UnlockInput()
        {
            // Drops all locks at once, whoever holds them. Disposing a dropped lock later removes
            // nothing, so a lock taken in the meantime keeps the input blocked.
            _locks.Clear();
            test.Input.Unblock();
        }

        /// <summary>
        /// Called before a game is saved or finished. A test can throw from it to see how the board
        /// copes with a failing host.
        /// </summary>
        public Action? Failing { get; set; }

        public void SaveGame()
        {
            Failing?.Invoke();
            test.Saves.SaveGame(test.Round);
        }

        public KivoChessGameResult FinishGame(ChessGameFinishType finish, KivoChessGameWinner winner)
        {
            Failing?.Invoke();
            return new(test.Round, test.Board.State.Match, finish, DifficultyType.None, winner);
        }

        public void ShowAd(Action onComplete)
        {
            test.Calls.Add("ad");
            Ad(onComplete);
        }

        private void Unlock(Lock given)
        {
            _locks.Remove(given);
            if (_locks.Count == 0)
                test.Input.Unblock();
        }

        private sealed class Lock(TestHost host) : IDisposable
        {
            public void Dispose() => host.Unlock(this);
        }
    }

    /// <summary>
    /// Replaces pictures with plain durations, so that the board has to wait as it does for real
    /// animations. All of them go through Play, except those without a callback, which do nothing.
    /// </summary>
    private protected sealed class TestAnimations(BoardTest test) : IBoardAnimations
    {
        /// <summary>Replaces an animation, so that a test can make it fail, end twice or never end.</summary>
        public Action<Action>? Instead { get; set; }

        public void AnimatePieceMove(
            ChessMove move,
            KivoChessPiece piece,
            Vector3 position,
            bool highlightTiles,
            Action onComplete
        ) => Play(end => piece.Node.MoveToWorld(position, 0.35f).OnDone(end), onComplete);

        /// <summary>
        /// Moves nothing and only waits 0.41 seconds, so placing the new piece is left to the
        /// board.
        /// </summary>
        public void AnimatePawnPromotion(
            KivoChessPiece pawn,
            KivoChessPiece newPiece,
            Vector3 position,
            Action onComplete
        ) => Play(end => Tween.After(0.41f, end), onComplete);

        public void ShowTurnAnimation(bool isPlayerTurn, bool isInstant) { }

        public void TryShowPlayerCheck(Action onComplete) => Emoji("player's check", onComplete);

        public void TryShowOpponentCheck(Action onComplete) => Emoji("opponent's check", onComplete);

        public void UpdateCheckCount(bool byPlayer, bool check) { }

        public void ShowPlayerCheckmate(Action onComplete) => Emoji("player's mate", onComplete);

        public void ShowOpponentCheckmate(Action onComplete) => Emoji("opponent's mate", onComplete);

        public void ShowDraw(Action onComplete) => Emoji("draw", onComplete);

        public void ShowEmojiWithRandomText(Action onComplete) => Emoji("message", onComplete);

        private void Emoji(string what, Action onComplete)
        {
            // Noted when the animation is requested, not when it ends, so the entry is there even
            // if a replacement never calls back.
            test.Calls.Add(what);
            Play(end => Tween.After(1, end), onComplete);
        }

        /// <summary>
        /// A replacement gets the board's own callback instead of the animation, and decides alone
        /// whether and how often to call it.
        /// </summary>
        private void Play(Action<Action> animation, Action onComplete) => (Instead ?? animation)(onComplete);
    }

    /// <summary>
    /// Remembers what the board asked to mark instead of drawing it. The methods that record
    /// nothing call Failing, so a test can throw from any of them.
    /// </summary>
    private protected sealed class TestMarks : IBoardMarks
    {
        public string Shown { get; private set; } = "";
        public ChessSquare[] Destinations { get; private set; } = [];
        public bool IsThinking { get; private set; }
        public Action? Failing { get; set; }

        public void StartGame(KivoChessGameGUI board) => Failing?.Invoke();

        public void ShowSelection(ChessSquare piece, ChessSquare[] destinations)
        {
            Shown = piece.Name;
            Destinations = destinations;
        }

        /// <summary>
        /// Clears the destinations but keeps the selected square, while ChangeTilesColorToOriginal
        /// clears both.
        /// </summary>
        public void HideHints() => Destinations = [];

        public void ChangeTilesColorToOriginal()
        {
            Shown = "";
            Destinations = [];
        }

        public void HideLastMove() => Failing?.Invoke();

        public void ShowWarnings() => Failing?.Invoke();

        public void HideWarning(ChessSquare square) => Failing?.Invoke();

        public void HideResolvedWarnings() => Failing?.Invoke();

        public void HideAll() => Failing?.Invoke();

        public void UpdateSorting() => Failing?.Invoke();

        public void ShowThinking(ChessSquare king) => IsThinking = true;

        public void HideThinking() => IsThinking = false;
    }
}
