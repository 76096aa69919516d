using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// The board of the round being played: takes the player's moves, lets the opponent answer, shows both, and says how it ended.
/// All it knows is in <see cref="State"/>; each step of a turn has a file of its own beside this one.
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

    /// <summary>The round is over. Raised once, after its last animation; all input is locked until someone shows the result.</summary>
    public event Action<KivoChessGameResult>? OnWin, OnLose, OnDraw;

    /// <summary>A pawn of this side has arrived. The round waits for <see cref="SetPromotionWhitePiece"/>.</summary>
    public event Action<ChessColor>? OnPromotion;

    /// <summary>A piece was taken, or came back by an undo.</summary>
    public event Action<ChessPieceType, ChessColor>? OnCapture, OnUndoCapture;

    /// <summary>The king is the reason why a piece cannot go there; if the flag is set, it is in check and the piece no help.</summary>
    public event Action<ChessSquare, bool>? OnShowKingTooltip;

    /// <summary>A move stands: confirmed, or made by the opponent.</summary>
    public event Action<PlayedMove>? MovePlayed;

    /// <summary>The player's move has been shown, and the board waits for its confirmation.</summary>
    public event Action? ConfirmationRequested;

    /// <summary>The opponent's move has been shown.</summary>
    public event Action? OpponentMoved;

    /// <summary>Null until a round has been started.</summary>
    public BoardState State { get; private set; } = null!;

    /// <summary>Belongs to the game screen, which is made when the board first needs it.</summary>
    public IBoardAnimations Animations => field ??= Service<IBoardAnimations>();

    public ChessGame Game => State.Game;
    public IReadOnlyDictionary<ChessSquare, KivoChessPiece> Pieces => _pieces.BySquare;

    public const ChessColor PlayerColor = ChessColor.White;
    public bool HasGameStarted => State is { HasStarted: true };
    public bool IsPlayerTurn => State.Turn == PlayerColor;
    public bool IsAiMoving => State.OpponentTurnLock is not null;
    public ChessSquare? SelectedPiece => State.Selected;
    public bool IfCheckmateKing => Game.ChessGameFinish?.FinishType == ChessGameFinishType.Checkmate;

    /// <summary>Finds the services around the board. Once for each game scene, before the round starts.</summary>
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

    /// <summary>Sets up a round, new or saved, and gives the turn to whoever has it.</summary>
    public void StartGame(KivoChessMatch match, KivoChessGame round)
    {
        State = new(match, round);
        _pieces.Place(Game.Board);
        Try(() => _marks.StartGame(this));
        ReplaySavedMoves();
        Game.CheckIfGameHasFinished();      // nobody may be able to move in a position from elsewhere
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
    /// The scene may end at any moment, and the locks would outlive it. Its board runs on for a last frame without the windows,
    /// and nobody would see how the round ends in that.
    /// </summary>
    public void StopRound()
    {
        if (State is null) return;
        State.HasStarted = false;
        State.AwaitedAnimation?.Cancel();
        State.OpponentTurnLock?.Dispose();
        State.ResultLock?.Dispose();
    }

    public void OnFrame()
    {
        if (!HasGameStarted) return;
        State.Seconds += World.Clock.Delta;
        State.Round.TimeInSeconds = (int)State.Seconds;
        ResumeInterruptedTurn();
    }
}
