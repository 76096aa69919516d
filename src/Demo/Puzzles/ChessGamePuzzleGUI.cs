using System.Xml;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// Puzzles. The player finds the moves, and the program plays the replies. Wrong moves are undone. The first entry of
/// the list is free play, in which new puzzles can be created.
/// </summary>
public sealed partial class ChessGamePuzzleGUI : BoardScene
{
    [Authored]
    private bool _startWithFen;

    [Authored]
    private string _fenString = "";

    [Authored]
    private DropDownList _puzzleLevelDropDown = null!;

    [Authored]
    private ColorLine _playerColorText = null!;

    [Authored]
    private Notice _puzzlePassed = null!;

    [Authored]
    private Notice _message = null!;

    private readonly UndoneMoves _undoneMoves = new();
    private XMLHelper _files = null!;
    private ChessGamePuzzle? _game;
    private ChessColor _playerColor;
    private string _startingFen = "";
    private ChessGameFinish? _puzzleValidFinalResult;

    protected override ChessGame? Game => _game;
    protected override bool ShowsLegalMoves => IsCreatePuzzleMode || IsPlayersTurn;

    private bool IsCreatePuzzleMode => _game is { Level: null };
    private bool IsPlayersTurn => _game?.PlayerTurn == _playerColor;

    protected override void OnStarted()
    {
        _files = new(World);
        ShowLevels(chosen: 1);
        SubscribeButtons();
        base.OnStarted();
    }

    private void ShowLevels(int chosen) =>
        _puzzleLevelDropDown.Show(
            Enumerable.Range(1, _files.Count).Select(Describe).Prepend(Translate("demo_puzzles_create")),
            chosen
        );

    private string Describe(int number)
    {
        try
        {
            return Translate("demo_puzzles_level")
                .Replace("{0}", $"{number}")
                .Replace("{1}", _files.Load(new(number)).Name);
        }
        catch (XmlException)
        {
            // The name cannot be read. The reason is logged when the player starts the puzzle.
            return $"{new PuzzleLevel(number)}";
        }
    }

    /// <summary>Starts the selected puzzle. If it cannot be read, the menu stays open.</summary>
    private void StartGame()
    {
        try
        {
            _game = CreateGame(_puzzleLevelDropDown.Value);
        }
        catch (Exception problem) when (problem is FormatException or XmlException or IOException or ChessMoveException)
        {
            World.Log.Error(problem, this);
            ShowError("demo_damaged_puzzle");
            return;
        }
        _playerColor = _game.PlayerTurn;
        _startingFen = _game.ChessPosition.FEN;
        _playerColorText.Show(_playerColor);
        ResetView();
    }

    private ChessGamePuzzle CreateGame(int number)
    {
        _puzzleValidFinalResult = null;
        if (number == 0)
            return new(_startWithFen ? ChessPosition.FromFEN(_fenString) : new());
        var line = _files.Load(new(number));
        if (line.Positions.Count == 0)
            throw new FormatException("Level is empty");

        // Plays the whole puzzle once without showing it, to find its result and to check all moves.
        var whole = new ChessGamePuzzle(new(number), line);
        while (whole.NextMove is { } move)
            whole.ExecuteUncheckedMoveWithFinishedCheck(move.Move, move.PromotionType);
        _puzzleValidFinalResult = whole.ChessGameFinish;
        return new(new(number), line);
    }

    private void ResetView()
    {
        _undoneMoves.Clear();
        _message.Hide();
        Board.ChangeTilesColorToOriginal();
        ShowPosition();
    }

    private void ShowPosition(ChessMoveHistory? moved = null, Motion motion = Motion.None)
    {
        ShowGame(moved, motion);
        _isSaved = false;
        if (_game is { Level: { } level, NextMove: null })
            _puzzlePassed.Show($"{level}");
        else
            _puzzlePassed.Hide();
    }

    protected override void CheckForPieceAvailableMove(ChessSquare square)
    {
        _message.Hide();
        base.CheckForPieceAvailableMove(square);
    }

    protected override void OnPieceDropped(ChessMove move)
    {
        if (IsCreatePuzzleMode || IsPlayersTurn)
            ValidatePieceMoveAndExecute(move, TryMove);
    }

    /// <summary>
    /// Makes a move, and undoes it if it is wrong. A different move is also right if the game then ends like the
    /// puzzle.
    /// </summary>
    private void TryMove(ChessMove move, ChessPieceType promotion)
    {
        if (_game!.ExecuteLegalMoveWithFinishedCheck(move, promotion) is not { } type)
            return;
        var isPromotion = type == ChessMoveType.Promotion;
        if (
            _game.ValidatePuzzleMove(move, promotion, shouldIgnorePromotionCheck: !isPromotion)
            || _game.IsCommonGameFinishedResult(_puzzleValidFinalResult)
        )
        {
            _game.SetAndGetNextMove();
            Show(Motion.Dropped);
            if (!IsPlayersTurn)
                ExecuteNextValidPuzzleMove();
            return;
        }
        _game.UndoMove();
        ShowPosition();
        if (isPromotion)
            _message.Show(Translate("demo_puzzles_wrong_promotion"));
        else
            Board.DisplayMovedTileInColor(move, TileTints.Refused);
    }

    /// <summary>Plays the next move of the puzzle, for either side.</summary>
    private void ExecuteNextValidPuzzleMove()
    {
        if (_game?.NextMove is { } next)
            PlayMove(next);
    }

    private void PlayMove(ChessMoveWithPromotion move)
    {
        _game!.ExecuteUncheckedMoveWithFinishedCheck(move.Move, move.PromotionType);
        Show(Motion.Played);
        Board.DisplayMovedTileInColor(move.Move, TileTints.Played);
    }

    private void Show(Motion motion)
    {
        var made = _game!.LastMove!.Value;
        _undoneMoves.OnMovePlayed(made);
        ShowPosition(made, motion);
        PlayMoveSound();
    }
}
