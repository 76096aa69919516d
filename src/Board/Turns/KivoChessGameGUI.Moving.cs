using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>This part makes the moves of both sides in the game and shows them on the board.</summary>
public partial class KivoChessGameGUI
{
    /// <summary>
    /// The longest time that the round waits for an animation. Every animation is shorter unless it fails.
    /// </summary>
    private const float MaxAnimationSeconds = 10;

    private ChessMoveHistory MakeMove(ChessMove move, ChessPieceType promotion = ChessPieceType.Queen)
    {
        Game.ExecuteUncheckedMoveWithFinishedCheck(move, promotion);
        State.Score.ExecuteUncheckedMove(move, promotion);
        var done = Game.LastMove!.Value;
        _pieces.BeginMove(done);
        if (done.Type != ChessMoveType.EnPassant)
            Capture(done.Capture);
        return done;
    }

    /// <summary>Animates the piece of a move, and the rook in castling.</summary>
    private void AnimateMove(ChessMoveHistory done, Action then) =>
        Play(
            end =>
            {
                ChessMove[] moves =
                    done.Type == ChessMoveType.Castle ? [done.Move, done.Move.CastlingRookMove] : [done.Move];
                var running = moves.Length;
                foreach (var move in moves)
                {
                    var isRook = move != done.Move;
                    if (IsPlayerTurn)
                        Try(() => _marks.HideWarning(move.Start));
                    Animations.AnimatePieceMove(
                        move,
                        Pieces[move.Start],
                        BoardPlaces.ForPiece(move.End, isRook ? ChessPieceType.Rook : done.Piece.Type),
                        !isRook,
                        () =>
                        {
                            if (--running == 0)
                                end();
                        }
                    );
                }
            },
            () =>
            {
                FinishMove();
                then();
            }
        );

    private void FinishMove()
    {
        State.Selected = null;
        // A pawn that is captured en passant disappears only after the animation.
        if (_pieces.FinishMove() is { Type: ChessMoveType.EnPassant } done)
            Capture(done.Capture);
    }

    private void Capture(ChessPiece? captured)
    {
        if (captured is not { } piece)
            return;
        RecordCapture(piece);
        Try(() => OnCapture?.Invoke(piece.Type, piece.Color));
    }

    private void RecordCapture(ChessPiece piece)
    {
        State.Round.CapturedPieces.Add((piece.Type, piece.Color));
        State.Round.UpdateMaterial();
    }

    /// <summary>
    /// Plays an animation and then continues the round, even if the animation fails or does not end in time.
    /// </summary>
    private void Play(Action<Action> animation, Action then, float longest = MaxAnimationSeconds)
    {
        var step = State.AwaitedAnimation = new(then);
        var begun = Try(() =>
            animation(() =>
            {
                if (step.IsRunning)
                    step.End();
                else
                    // The animation has ended too late and may have moved pieces to wrong squares.
                    _pieces.ResetPositions(Game.Board);
            })
        );
        if (!begun)
            step.End();
        if (step.IsRunning)
            World.Start(EndAfterTimeout(step, longest));
    }

    /// <summary>
    /// Waits until no window covers the board. Otherwise the next animation would be hidden, and its input lock would
    /// also block the window, for example the settings.
    /// </summary>
    private Wait UntilBoardIsOnTop => Wait.Until(() => !Alive || _host.IsBoardOnTop);

    private IEnumerator<Wait> EndAfterTimeout(AwaitedAnimation step, float longest)
    {
        yield return Wait.Seconds(longest);
        if (!step.IsRunning || !Alive)
            yield break;
        World.Log.WarnOfRepairedFault("An animation did not end in time. The round continues without it.");
        step.End();
    }

    /// <summary>
    /// Calls other parts of the app, such as drawing, listeners and saving. Logs an exception and returns false, so
    /// that the round can continue.
    /// </summary>
    private bool Try(Action work)
    {
        try
        {
            work();
        }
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
