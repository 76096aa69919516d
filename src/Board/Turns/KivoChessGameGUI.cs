using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The board of the current round. Shows the moves of both sides, lets the opponent move, and reports the result. All
/// data is in <see cref="State"/>. Each step of a turn has its own file.
/// </summary>
public sealed partial class KivoChessGameGUI : Component, IFrameHook
{
    private GameInputManager _input = null!;
    private MoveConfirmProvider _confirm = null!;
    private TutorialDataProvider _tutorial = null!;
    private IRoundHost _host = null!;
    private IBoardMarks _marks = null!;
    private MainThreadQueue _queue = null!;
    private BoardPieces _pieces = null!;

    // One of these is raised once, after the last animation of a round. All input is locked until the listener shows
    // the result.
    public event Action<KivoChessGameResult>? OnWin;
    public event Action<KivoChessGameResult>? OnLose;
    public event Action<KivoChessGameResult>? OnDraw;

    /// <summary>
    /// Raised when a pawn of this colour has reached the last row. The round waits for <see
    /// cref="SetPromotionWhitePiece"/>.
    /// </summary>
    public event Action<ChessColor>? OnPromotion;

    /// <summary>Raised when a piece is captured.</summary>
    public event Action<ChessPieceType, ChessColor>? OnCapture;

    /// <summary>Raised when a captured piece returns to the board, because the move is undone.</summary>
    public event Action<ChessPieceType, ChessColor>? OnUndoCapture;

    /// <summary>
    /// Raised when a piece cannot move because of the king. If the value is true, the king is in check, and the square
    /// is that of the king. Otherwise the move would expose the king, and the square is the destination.
    /// </summary>
    public event Action<ChessSquare, bool>? OnShowKingTooltip;

    /// <summary>
    /// Raised after each move. If the player has to confirm a move, the event follows the confirmation.
    /// </summary>
    public event Action<PlayedMove>? MovePlayed;

    /// <summary>Raised when the player's move has been shown and waits for confirmation.</summary>
    public event Action? ConfirmationRequested;

    /// <summary>Raised when the opponent's move has been shown.</summary>
    public event Action? OpponentMoved;

    /// <summary>The state of the current round. Null before <see cref="StartGame"/>.</summary>
    public BoardState State { get; private set; } = null!;

    /// <summary>
    /// The animations of the game screen. Requested only when needed, because the request creates the screen.
    /// </summary>
    public IBoardAnimations Animations => field ??= Service<IBoardAnimations>();

    public ChessGame Game => State.Game;
    public IReadOnlyDictionary<ChessSquare, KivoChessPiece> Pieces => _pieces.BySquare;

    public const ChessColor PlayerColor = ChessColor.White;
    public bool HasGameStarted => State is { HasStarted: true };
    public bool IsPlayerTurn => State.Turn == PlayerColor;
    public bool IsAiMoving => State.OpponentTurnLock is not null;
    public ChessSquare? SelectedPiece => State.Selected;
    public bool IfCheckmateKing => Game.ChessGameFinish?.FinishType == ChessGameFinishType.Checkmate;

    /// <summary>
    /// Gets the services that the board needs. Called once for each game scene, before the round starts.
    /// </summary>
    public void Initialize()
    {
        _input = Service<GameInputManager>();
        _confirm = Service<MoveConfirmProvider>();
        _tutorial = Service<TutorialDataProvider>();
        _host = Service<IRoundHost>();
        _marks = Service<IBoardMarks>();
        _pieces = new(Service<IPieceMaker>());
        _queue = MainThreadQueue.Init();
    }

    /// <summary>Sets up a new or saved round and starts the turn of the side that has to move.</summary>
    public void StartGame(KivoChessMatch match, KivoChessGame round)
    {
        State = new(match, round);
        _pieces.Place(Game.Board);
        Try(() => _marks.StartGame(this));
        ReplaySavedMoves();
        Game.CheckIfGameHasFinished(); // a position that did not come from a game can already be checkmate or stalemate
        ShowWarnings();
        UpdateSorting();
        State.Turn = Game.PlayerTurn;
        State.HasStarted = true;
        SaveGame();
        ShowTurn(isInstant: true);
        StartTurn();
    }

    protected override void OnDestroyed() => StopRound();

    /// <summary>
    /// Stops the round when the scene ends, and releases its input locks. A result that has not been shown yet is
    /// dropped.
    /// </summary>
    public void StopRound()
    {
        if (State is null)
            return;
        State.HasStarted = false;
        State.AwaitedAnimation?.Cancel();
        State.OpponentTurnLock?.Dispose();
        State.ResultLock?.Dispose();
    }

    public void OnFrame()
    {
        if (!HasGameStarted)
            return;
        State.Seconds += World.Clock.Delta;
        State.Round.TimeInSeconds = (int)State.Seconds;
        ResumeInterruptedTurn();
    }
}
