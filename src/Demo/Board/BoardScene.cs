using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>How a piece came to where it is now: only what the player has not seen is shown as a way.</summary>
public enum Motion { None, Dropped, Played, Undone }

/// <summary>
/// What the three scenes do alike: a game on the board, the hand that moves its pieces, the choice for a pawn, the notice at the
/// end, and the keys. Each scene says what a dropped piece means in it.
/// </summary>
public abstract class BoardScene : Component, IBoardInputHandler, IFrameHook
{
    [Authored] private DemoBoard _board = null!;
    [Authored] private PromotionChoice _promotion = null!;
    [Authored] private Notice _finished = null!;        // or whatever else there is to say about the game
    [Authored] private ColorLine? _playerTurnText;

    /// <summary>None while the scene shows its menu.</summary>
    protected abstract ChessGame? Game { get; }

    protected DemoBoard Board => _board;

    bool IBoardInputHandler.IsInputEnabled => Game is not null && !_promotion.IsOpen;
    bool IBoardInputHandler.CanLiftPieces => Game is { HasGameFinished: false };

    /// <summary>Whether a press shows where the piece may go.</summary>
    protected virtual bool ShowsLegalMoves => true;

    /// <summary>The player let a piece go on another tile.</summary>
    protected abstract void OnPieceDropped(ChessMove move);

    /// <summary>Sets what the controls show and which of them can be used. Called once a frame.</summary>
    protected abstract void UpdateControls();

    /// <summary>The left and the right arrow.</summary>
    protected abstract void OnArrowKey(bool forward);

    /// <summary>Closes whatever asks for the player's attention; false if nothing does.</summary>
    protected virtual bool CloseTopmost()
    {
        if (!_promotion.IsOpen) return false;
        CancelPromotion();
        return true;
    }

    /// <summary>Whether something lies over the scene, which then does not hear the arrows.</summary>
    protected virtual bool IsCovered => _promotion.IsOpen;

    protected override void OnStarted()
    {
        _board.InputHandler = this;
        UpdateControls();
    }

    void IFrameHook.OnFrame()
    {
        if (World.Input.BackPressed && !CloseTopmost()) MainMenu.ToMainMenu();
        for (var i = 0; i < World.Input.Keys.Count; i++)
            if (World.Input.Keys[i] is Key.Left or Key.Right && Game is not null && !IsCovered) OnArrowKey(forward: World.Input.Keys[i] == Key.Right);
        UpdateControls();
    }

    void IBoardInputHandler.OnPressed(ChessSquare square) => CheckForPieceAvailableMove(square);

    void IBoardInputHandler.OnReleased(ChessSquare? from, ChessSquare? to)
    {
        RestoreTiles();
        if (from is { } start && to is { } end && start != end) OnPieceDropped(new(start, end));
    }

    /// <summary>Takes away what a press has shown.</summary>
    protected virtual void RestoreTiles() => _board.ChangeTilesColorToOriginal();

    /// <summary>Shows where a piece may go, or that nothing can be done here.</summary>
    protected virtual void CheckForPieceAvailableMove(ChessSquare square)
    {
        if (!ShowsLegalMoves) return;
        _board.ChangeTilesColorToOriginal();
        var destinations = Game!.MovableForPiece(square);
        if (destinations.Length == 0) _board.Mark(square, TileTints.Refused);
        foreach (var destination in destinations) _board.Mark(destination, TileTints.Legal);
    }

    /// <summary>Whether the move takes a pawn of the side to move to its last row.</summary>
    protected bool IsPromotionalMove(ChessMove move) =>
        Game!.Board[move.Start] == new ChessPiece(ChessPieceType.Pawn, Game.PlayerTurn) && move.End.Row == ChessRow.PromotionRowFor(Game.PlayerTurn);

    /// <summary>Makes the player's move, after asking what a pawn shall become. An illegal one leaves everything as it is.</summary>
    protected void ValidatePieceMoveAndExecute(ChessMove move, Action<ChessMove, ChessPieceType> execute)
    {
        if (Game is not { HasGameFinished: false } game || !game.IsMoveLegal(move)) return;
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

    /// <summary>A pawn that waits for the choice goes back: something else happens to the game.</summary>
    protected void CancelPromotion()
    {
        _promotion.Close();
        _board.PendingPromotion = null;
    }

    /// <summary>Brings the board up to date after a move, forwards or back.</summary>
    protected void ShowGame(ChessMoveHistory? moved = null, Motion motion = Motion.None)
    {
        CancelPromotion();
        _board.Show(Game?.Board, GetSlidingMoves(moved, motion));
        if (Game?.ChessGameFinish is { } finish) _finished.Show(finish.Description);
        else _finished.Hide();
        if (Game is not null) _playerTurnText?.Show(Game.PlayerTurn);
    }

    /// <summary>Says that something cannot be read, until the board shows something else. The log has the reason.</summary>
    protected void ShowError(string key) => _finished.Show(Translate(key));

    protected static string Translate(string key) => LocalizationControllerBase.Instance!.GetValueByKey(key);

    /// <summary>The sound of the move that was just made.</summary>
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

    private static ChessMove[] GetSlidingMoves(ChessMoveHistory? moved, Motion motion)
    {
        if (moved is not { } done || motion == Motion.None) return [];
        ChessMove[] rook = done.Type == ChessMoveType.Castle ? [done.Move.CastlingRookMove] : [];
        return motion switch
        {
            Motion.Dropped => rook,
            Motion.Played => [done.Move, .. rook],
            _ => [.. rook.Prepend(done.Move).Select(static way => way.Reversed)],
        };
    }
}
