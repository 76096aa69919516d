using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// A game against the computer or for two players. The player has the side that moves first. A move during the
/// computer's turn waits until the computer has moved.
/// </summary>
public sealed partial class ChessGameGUI : BoardScene
{
    /// <summary>Minimum duration of the computer's turn, so that the player sees who has moved.</summary>
    private const float MinThinkingSeconds = 0.4f;
    private const int DefaultLevel = 4;
    private const int MaxLevel = 10;

    [Authored]
    private bool _startWithFen;

    [Authored]
    private string _fenString = "";

    [Authored]
    private DropDownList _aiLevelDropDown = null!;

    [Authored]
    private KivoToggle _turnOnAIToggle = null!;

    [Authored]
    private ColorLine _playerColorText = null!;

    [Authored]
    private PositionBar _positionScoreView = null!;

    [Authored]
    private Node _aiText = null!;

    private readonly UndoneMoves _undoneMoves = new();
    private ComputerPlayer _computer = null!;
    private ChessGameScoring? _game;
    private ChessColor _playerColor;
    private string _startingFen = "";
    private ChessMove? _playerMoveQueue;
    private bool _isAIMoving;

    protected override ChessGame? Game => _game;

    private bool IsPlayersTurn => _game?.PlayerTurn == _playerColor;
    private bool IsComputerPlaying => _turnOnAIToggle.State;

    protected override bool ShowsLegalMoves => IsPlayersTurn || !IsComputerPlaying;

    protected override void OnStarted()
    {
        _computer = new(World.Random);
        _turnOnAIToggle.SetStartValue(true);
        _aiLevelDropDown.Show(Enumerable.Range(0, MaxLevel + 1).Select(static level => $"{level}"), DefaultLevel);
        SubscribeButtons();
        base.OnStarted();
    }

    /// <summary>
    /// Starts a game from a position or from the usual start. If the position cannot be read, the scene stays as it
    /// was.
    /// </summary>
    private bool InitializeChessGameInstance(string? fen)
    {
        try
        {
            _game = fen is null ? new() : new(ChessPosition.FromFEN(fen));
        }
        catch (FormatException problem)
        {
            World.Log.Error(problem, this);
            ShowError("demo_damaged_position");
            return false;
        }
        _playerColor = _game.PlayerTurn;
        _startingFen = _game.ChessPosition.FEN;
        _undoneMoves.Clear();
        ResetSettings();
        _playerColorText.Show(_playerColor);
        ShowPosition();
        return true;
    }

    private void ResetSettings()
    {
        _playerMoveQueue = null;
        _immediateFiftyMovesRuleDrawOnMove = false;
        _claimText = ClaimText;
        Board.ChangeTilesColorToOriginal();
    }

    protected override void OnPieceDropped(ChessMove move)
    {
        var waits = _isAIMoving || (!IsPlayersTurn && IsComputerPlaying);
        _playerMoveQueue = waits ? move : null;
        RestoreTiles();
        if (!waits)
            MovePiece(move);
    }

    /// <summary>Removes all marks except that of a waiting move.</summary>
    protected override void RestoreTiles()
    {
        if (_playerMoveQueue is { } move)
            Board.DisplayMovedTileInColor(move, TileTints.Queued);
        else
            base.RestoreTiles();
    }

    private void MovePiece(ChessMove move) => ValidatePieceMoveAndExecute(move, (made, promotion) =>
        {
            if (Execute(made, promotion, Motion.Dropped) && !IsPlayersTurn)
                AITurnToMove();
        });

    /// <summary>Makes a move of either side and shows it. Returns whether the move was legal.</summary>
    private bool Execute(ChessMove move, ChessPieceType promotion, Motion motion = Motion.Played)
    {
        if (_game!.ExecuteLegalMoveWithFinishedCheck(move, promotion) is null)
            return false;
        _undoneMoves.OnMovePlayed(_game.LastMove!.Value);
        if (_claimText == WaitText || _game.HasGameFinished)
            _claimText = ClaimText;
        ShowPosition(_game.LastMove, motion);
        PlayMoveSound();
        return true;
    }

    private void ShowPosition(ChessMoveHistory? moved = null, Motion motion = Motion.None)
    {
        ShowGame(moved, motion);
        _positionScoreView.Show(_game);
        _isSaved = false;
    }

    /// <summary>Lets the computer move for the side to move.</summary>
    private void AITurnToMove()
    {
        if (_isAIMoving || _game!.HasGameFinished || TryDrawByFiftyMoves() || !IsComputerPlaying)
            return;
        _isAIMoving = true;
        Start(ThinkAndMove());
    }

    /// <summary>
    /// Finds and plays the computer's move. The routine ends with the scene, so that a later result is ignored.
    /// </summary>
    private IEnumerator<Wait> ThinkAndMove()
    {
        var search = World.RegisterTask(_computer.FindMove(_game!, _startingFen, _aiLevelDropDown.Value));
        yield return Wait.Seconds(MinThinkingSeconds);
        yield return Wait.Until(() => search.IsCompleted);
        _isAIMoving = false;
        if (search.Exception?.InnerException is { } problem)
            World.Log.Error(problem, this);
        else if (search.Result is { } move)
            PlayComputerMove(move, ChessPieceType.Queen);
        ExecutePlayerMoveQueue();
    }

    private void PlayComputerMove(ChessMove move, ChessPieceType promotion)
    {
        if (Execute(move, promotion))
            Board.DisplayMovedTileInColor(move, TileTints.Played);
    }

    /// <summary>Plays the waiting move. Nothing happens if it has become impossible.</summary>
    private void ExecutePlayerMoveQueue()
    {
        if (_playerMoveQueue is not { } move)
            return;
        _playerMoveQueue = null;
        MovePiece(move);
    }
}
