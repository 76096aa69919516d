/*
 * Carries a promotion from the pawn's animation to the finished turn. State.Promotion holds the
 * pending move from StartPromotion until SetPromotionWhitePiece takes it, and meanwhile blocks
 * other moves and undo. OnPromotion asks for the piece in between.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// This part handles the promotion of the player's pawn. The pawn moves first, then the player chooses a piece, and
/// only then the move is made in the game.
/// </summary>
public partial class KivoChessGameGUI
{
    /// <summary>
    /// Call this before the move is made, because it reads the pawn from its start square and the
    /// row from the side to move.
    /// </summary>
    private bool IsPromotionalMove(ChessMove move) =>
        Game.Board[move.Start] is { IsPawn: true } && move.End.Row == ChessRow.PromotionRowFor(Game.PlayerTurn);

    private void StartPromotion(ChessMove move)
    {
        State.Promotion = move;
        Try(_marks.HideHints);
        Try(() => _marks.HideWarning(move.Start));
        Play(
            end =>
                Animations.AnimatePieceMove(
                    move,
                    Pieces[move.Start],
                    BoardPlaces.ForPiece(move.End, ChessPieceType.Pawn),
                    highlightTiles: true,
                    end
                ),
            () =>
            {
                // The game has not made the move yet, so a captured piece is still registered on
                // the destination.
                if (Pieces.TryGetValue(move.End, out var captured))
                    captured.SetActive(false);
                World.Start(RequestPromotionPiece());
            }
        );
    }

    private IEnumerator<Wait> RequestPromotionPiece()
    {
        yield return UntilBoardIsOnTop;
        // If a listener throws, a queen is chosen so that the round can go on.
        if (Alive && !Try(() => OnPromotion?.Invoke(State.Turn)))
            SetPromotionWhitePiece(ChessPieceType.Queen);
    }

    /// <summary>Finishes the promotion with the piece that the player has chosen.</summary>
    public void SetPromotionWhitePiece(ChessPieceType type)
    {
        // Throws before State.Promotion is touched, so a valid choice can still follow.
        if (!type.IsPromotionChoice)
            throw new ChessMoveException(MoveException.InvalidPromotion, new ChessPiece(type, State.Turn).ToString());
        if (State.Promotion is not { } move)
            return;

        // Cleared first, so a second call returns above instead of making the move again.
        State.Promotion = null;
        var done = MakeMove(move, type);
        var views = _pieces.MoveHistory[^1];
        Play(
            end =>
                Animations.AnimatePawnPromotion(
                    views.PromotionPawn!,
                    views.PromotionPiece!,
                    BoardPlaces.ForPiece(move.End, type),
                    end
                ),
            () =>
            {
                FinishMove();
                _host.UnlockInput();
                PostMoveActions();
            }
        );
    }
}
