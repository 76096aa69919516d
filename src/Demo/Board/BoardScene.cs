using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>
/// How a move was made. This decides which pieces slide: a piece that the player has dropped is already in its place.
/// </summary>
public enum Motion
{
    None,
    Dropped,
    Played,
    Undone,
}

/// <summary>
/// Base class of the three scenes with a board. It handles moved pieces, promotions, the notice at the end of a game,
/// and the keys. Derived classes decide what happens after a piece was dropped.
/// </summary>
public abstract class BoardScene : Component, IBoardInputHandler, IFrameHook
{
    [Authored]
    private DemoBoard _board = null!;

    [Authored]
    private PromotionChoice _promotion = null!;

    [Authored]
    private Notice _finished = null!; // card for the end of the game and for other messages

    [Authored]
    private ColorLine? _playerTurnText;

    /// <summary>Null while the scene shows its menu.</summary>
    protected abstract ChessGame? Game { get; }

    protected DemoBoard Board => _board;

    bool IBoardInputHandler.IsInputEnabled => Game is not null && !_promotion.IsOpen;
    bool IBoardInputHandler.CanLiftPieces => Game is { HasGameFinished: false };

    /// <summary>Whether the legal moves of a pressed piece are shown.</summary>
    protected virtual bool ShowsLegalMoves => true;

    /// <summary>Called when the player has dropped a piece on another tile.</summary>
    protected abstract void OnPieceDropped(ChessMove move);

    /// <summary>Updates the texts of the controls and enables or disables them. Called in every frame.</summary>
    protected abstract void UpdateControls();

    /// <summary>Called for the left and the right arrow key.</summary>
    protected abstract void OnArrowKey(bool forward);

    /// <summary>Closes the topmost window when the player presses Escape. Returns false if there is none.</summary>
    protected virtual bool CloseTopmost()
    {
        if (!_promotion.IsOpen)
            return false;
        CancelPromotion();
        return true;
    }

    /// <summary>Whether a window covers the scene. The arrow keys then have no effect.</summary>
    protected virtual bool IsCovered => _promotion.IsOpen;

    protected override void OnStarted()
    {
        _board.InputHandler = this;
        UpdateControls();
    }

    void IFrameHook.OnFrame()
    {
        if (World.Input.BackPressed && !CloseTopmost())
            MainMenu.ToMainMenu();
        for (var i = 0; i < World.Input.Keys.Count; i++)
            if (World.Input.Keys[i] is Key.Left or Key.Right && Game is not null && !IsCovered)
                OnArrowKey(forward: World.Input.Keys[i] == Key.Right);
        UpdateControls();
    }

    void IBoardInputHandler.OnPressed(ChessSquare square) => CheckForPieceAvailableMove(square);

    void IBoardInputHandler.OnReleased(ChessSquare? from, ChessSquare? to)
    {
        RestoreTiles();
        if (from is { } start && to is { } end && start != end)
            OnPieceDropped(new(start, end));
    }

    /// <summary>Removes the marks that were shown for a pressed piece.</summary>
    protected virtual void RestoreTiles() => _board.ChangeTilesColorToOriginal();

    /// <summary>Marks the destinations of a piece, or its own tile if it cannot move.</summary>
    protected virtual void CheckForPieceAvailableMove(ChessSquare square)
    {
        if (!ShowsLegalMoves)
            return;
        _board.ChangeTilesColorToOriginal();
        var destinations = Game!.MovableForPiece(square);
        if (destinations.Length == 0)
            _board.Mark(square, TileTints.Refused);
        foreach (var destination in destinations)
            _board.Mark(destination, TileTints.Legal);
    }

    /// <summary>Returns whether a pawn of the side to move reaches its last row with this move.</summary>
    protected bool IsPromotionalMove(ChessMove move) =>
        Game!.Board[move.Start] == new ChessPiece(ChessPieceType.Pawn, Game.PlayerTurn)
        && move.End.Row == ChessRow.PromotionRowFor(Game.PlayerTurn);

    /// <summary>Makes a move of the player if it is legal. For a promotion, first asks for the new piece.</summary>
    protected void ValidatePieceMoveAndExecute(ChessMove move, Action<ChessMove, ChessPieceType> execute)
    {
        if (Game is not { HasGameFinished: false } game || !game.IsMoveLegal(move))
            return;
        if (!IsPromotionalMove(move))
        {
            execute(move, ChessPieceType.Queen);
            return;
        }
        _board.PendingPromotion = move;
        _promotion.Ask(game.PlayerTurn, type =>
        {
            _board.PendingPromotion = null;
            execute(move, type);
        });
    }

    /// <summary>Cancels a promotion, because something else happens to the game. The pawn goes back.</summary>
    protected void CancelPromotion()
    {
        _promotion.Close();
        _board.PendingPromotion = null;
    }

    /// <summary>Updates the board after a move, an undo or the start of a game.</summary>
    protected void ShowGame(ChessMoveHistory? moved = null, Motion motion = Motion.None)
    {
        CancelPromotion();
        _board.Show(Game?.Board, GetAnimatedMoves(moved, motion));
        if (Game?.ChessGameFinish is { } finish)
            _finished.Show(finish.Description);
        else
            _finished.Hide();
        if (Game is not null)
            _playerTurnText?.Show(Game.PlayerTurn);
    }

    /// <summary>Shows a message that something cannot be read. The reason is in the log.</summary>
    protected void ShowError(string key) => _finished.Show(Translate(key));

    protected static string Translate(string key) => LocalizationControllerBase.Instance!.GetValueByKey(key);

    protected void PlayMoveSound()
    {
        var sound = Game switch
        {
            { ChessGameFinish.IsDraw: false } => "demo_checkmate",
            { KingIsChecked: true } => "demo_check",
            _ => "demo_move",
        };
        PlaybackController.PlaySound(sound);
    }

    private static ChessMove[] GetAnimatedMoves(ChessMoveHistory? moved, Motion motion)
    {
        if (moved is not { } done || motion == Motion.None)
            return [];
        ChessMove[] rook = done.Type == ChessMoveType.Castle ? [done.Move.CastlingRookMove] : [];
        return motion switch
        {
            Motion.Dropped => rook,
            Motion.Played => [done.Move, .. rook],
            _ => [.. rook.Prepend(done.Move).Select(static way => way.Reversed)],
        };
    }
}
