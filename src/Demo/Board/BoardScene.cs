using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Demo;

/// <summary>How a piece came to where it is now: only what the player has not seen is shown as a way.</summary>
public enum Motion { None, Dropped, Played, TakenBack }

/// <summary>
/// What the three scenes do alike: a game on the board, the hand that moves its pieces, the choice for a pawn, the notice at the
/// end, and the keys. Each scene says what a dropped piece means in it.
/// </summary>
public abstract class BoardScene : Component, IBoardHand, IFrameHook
{
    [Authored] private DemoBoard _board = null!;
    [Authored] private PromotionChoice _promotion = null!;
    [Authored] private Notice _finished = null!;        // or whatever else there is to say about the game
    [Authored] private ColorLine? _playerTurnText;

    /// <summary>None while the scene shows its menu.</summary>
    protected abstract ChessGame? Game { get; }

    protected DemoBoard Board => _board;

    bool IBoardHand.IsBoardOpen => Game is not null && !_promotion.IsOpen;
    bool IBoardHand.CanLift => Game is { HasGameFinished: false };

    /// <summary>Whether a press shows where the piece may go.</summary>
    protected virtual bool ShowsMoves => true;

    /// <summary>The player let a piece go on another tile.</summary>
    protected abstract void Drop(ChessMove move);

    /// <summary>Sets what the controls show and which of them can be used. Called once a frame.</summary>
    protected abstract void Refresh();

    /// <summary>The left and the right arrow.</summary>
    protected abstract void Step(bool forward);

    /// <summary>Closes whatever asks for the player's attention; false if nothing does.</summary>
    protected virtual bool CloseTop()
    {
        if (!_promotion.IsOpen) return false;
        ClosePromotion();
        return true;
    }

    /// <summary>Whether something lies over the scene, which then does not hear the arrows.</summary>
    protected virtual bool IsCovered => _promotion.IsOpen;

    protected override void OnStarted()
    {
        _board.Player = this;
        Refresh();
    }

    void IFrameHook.OnFrame()
    {
        if (World.Input.BackPressed && !CloseTop()) MainMenu.ToMainMenu();
        for (var i = 0; i < World.Input.Keys.Count; i++)
            if (World.Input.Keys[i] is Key.Left or Key.Right && Game is not null && !IsCovered) Step(forward: World.Input.Keys[i] == Key.Right);
        Refresh();
    }

    void IBoardHand.OnPressed(ChessSquare square) => CheckForPieceAvailableMove(square);

    void IBoardHand.OnReleased(ChessSquare? from, ChessSquare? to)
    {
        RestoreTiles();
        if (from is { } start && to is { } end && start != end) Drop(new(start, end));
    }

    /// <summary>Takes away what a press has shown.</summary>
    protected virtual void RestoreTiles() => _board.ChangeTilesColorToOriginal();

    /// <summary>Shows where a piece may go, or that nothing can be done here.</summary>
    protected virtual void CheckForPieceAvailableMove(ChessSquare square)
    {
        if (!ShowsMoves) return;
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
        _board.Waiting = move;
        _promotion.Ask(game.PlayerTurn, type =>
        {
            _board.Waiting = null;
            execute(move, type);
        });
    }

    /// <summary>A pawn that waits for the choice goes back: something else happens to the game.</summary>
    protected void ClosePromotion()
    {
        _promotion.Close();
        _board.Waiting = null;
    }

    /// <summary>Brings the board up to date after a move, forwards or back.</summary>
    protected void ShowGame(ChessMoveHistory? moved = null, Motion motion = Motion.None)
    {
        ClosePromotion();
        _board.Show(Game?.Board, WaysOf(moved, motion));
        if (Game?.ChessGameFinish is { } finish) _finished.Show(finish.Description);
        else _finished.Hide();
        if (Game is not null) _playerTurnText?.Show(Game.PlayerTurn);
    }

    /// <summary>Says that something cannot be read, until the board shows something else. The log has the reason.</summary>
    protected void Complain(string key) => _finished.Show(Translate(key));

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

    private static ChessMove[] WaysOf(ChessMoveHistory? moved, Motion motion)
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
