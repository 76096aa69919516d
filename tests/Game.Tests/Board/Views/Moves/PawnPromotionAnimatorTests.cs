/*
 * Times the promotion animation and checks at each step how the pawn gives way to the queen. The
 * inherited Time supplies the completion callback and passes the elapsed seconds to the checks.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class PawnPromotionAnimatorTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void A_promoted_pawn_shrinks_while_the_new_piece_grows()
    {
        Start("4k3/P7/8/8/8/8/8/4K3 w - - 0 1");
        var pawn = Board.Pieces[ChessSquare.A7];
        var place = BoardPlaces.ForPiece(ChessSquare.A8, ChessPieceType.Queen);
        var queen = View.PieceMaker.Make(ChessPiece.Parse('Q'), place);
        var time = Time(
            then => View.PawnPromotionAnimator.Animate(pawn, queen, place, then),
            seconds =>
            {
                Assert.Equal(seconds < 0.145, pawn.Node.Active);
                if (seconds < 0.105)
                    Assert.Equal(0, queen.Node.Scale.X);
                if (seconds is > 0.12 and < 0.4)
                    Assert.InRange(queen.Color.A, 0.0001f, 0.9999f);
            }
        );
        Assert.Equal(0.41, time);
        // The pawn is only deactivated; its scale and alpha must be back at 1 although it has just
        // shrunk.
        Assert.Equal((1, 1, 1, 1), (queen.Node.Scale.X, queen.Color.A, pawn.Node.Scale.X, pawn.Color.A));
    }
}
