using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>What every move has in common: it is made in the game, shown on the board, and settled.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>No animation is as long as this. After it the round goes on, whatever became of the animation.</summary>
    private const float MaxAnimationSeconds = 10;

    private ChessMoveHistory MakeMove(ChessMove move, ChessPieceType promotion = ChessPieceType.Queen)
    {
        Game.ExecuteUncheckedMoveWithFinishedCheck(move, promotion);
        State.Score.ExecuteUncheckedMove(move, promotion);
        var done = Game.LastMoveHistory!.Value;
        _pieces.BeginMove(done);
        if (done.Type != ChessMoveType.EnPassant) Capture(done.Capture);
        return done;
    }

    /// <summary>Lets the pieces of a move travel; in castling the rook too.</summary>
    private void AnimateMove(ChessMoveHistory done, Action then) =>
        Play(
            end =>
            {
                ChessMove[] moves = done.Type == ChessMoveType.Castle ? [done.Move, done.Move.CastleSquares] : [done.Move];
                var running = moves.Length;
                foreach (var move in moves)
                {
                    var isRook = move != done.Move;
                    if (IsPlayerTurn) Try(() => _marks.HideWarning(move.Start));
                    Animations.AnimatePieceMove(
                        move, Pieces[move.Start], BoardPlaces.ForPiece(move.End, isRook ? ChessPieceType.Rook : done.Piece.Type), !isRook,
                        () => { if (--running == 0) end(); });
                }
            },
            () =>
            {
                FinishMove();
                then();
            });

    private void FinishMove()
    {
        State.Selected = null;
        // A pawn taken in passing leaves when the other has gone past it.
        if (_pieces.FinishMove() is { Type: ChessMoveType.EnPassant } done) Capture(done.Capture);
    }

    private void Capture(ChessPiece? captured)
    {
        if (captured is not { } piece) return;
        RecordCapture(piece);
        Try(() => OnCapture?.Invoke(piece.Type, piece.Color));
    }

    private void RecordCapture(ChessPiece piece)
    {
        State.Round.CapturedPieces.Add((piece.Type, piece.Color));
        State.Round.UpdateMaterial();
    }

    /// <summary>Waits for something on the screen. If it fails or never ends, the round goes on without it.</summary>
    private void Play(Action<Action> animation, Action then, float longest = MaxAnimationSeconds)
    {
        var step = State.AwaitedAnimation = new(then);
        var begun = Try(() => animation(() =>
        {
            if (step.IsRunning) step.End();
            else _pieces.ResetPositions(Game.Board);        // it was overtaken, and has moved pieces all the same
        }));
        if (!begun) step.End();
        if (step.IsRunning) World.Start(EndAfterTimeout(step, longest));
    }

    /// <summary>Who has gone to the settings right after a move would miss what follows, and its locks would leave nothing there that reacts.</summary>
    private Wait UntilBoardIsOnTop => Wait.Until(() => !Alive || _host.IsBoardOnTop);

    private IEnumerator<Wait> EndAfterTimeout(AwaitedAnimation step, float longest)
    {
        yield return Wait.Seconds(longest);
        if (!step.IsRunning || !Alive) yield break;
        World.Log.Warn("The board went on without an animation that did not end");
        step.End();
    }

    /// <summary>Others look at the board, save it or write about it. What goes wrong there never stops the round.</summary>
    private bool Try(Action work)
    {
        try { work(); }
        catch (Exception problem)
        {
            World.Log.Error(problem, this);
            return false;
        }
        return true;
    }

    public void ShowWarnings() => Try(_marks.ShowWarnings);
    public void UpdateSorting() => Try(_marks.UpdateSorting);
    public void ChangeTilesColorToOriginal() => Try(_marks.ChangeTilesColorToOriginal);
    private void ShowTurn(bool isInstant) => Try(() => Animations.ShowTurnAnimation(IsPlayerTurn, isInstant));
}
