/*
 * Checks the row of captured pieces by describing its visible nodes as text. Pieces are captured
 * and undone directly on the view, without a game.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class DestroyedPiecesViewTests() : BoardViewTest(DeviceProfile.PhoneShort)
{
    [Fact]
    public void Captured_pieces_are_grouped_by_kind_and_disappear_after_an_undo()
    {
        var row = World.Assets.Load<DestroyedPiecesView>("board/destroyed-pieces").Copy(Field.Parent);
        foreach (var piece in "qppq")
            row.Capture(ChessPiece.Parse(piece).Type, ChessColor.Black);
        // The queen was captured first, but the pawns come first: the groups have a fixed order.
        Assert.Equal("Pawns 2, Queens 2", Shown());
        row.UndoCapture(ChessPieceType.Queen);
        row.UndoCapture(ChessPieceType.Pawn);
        row.UndoCapture(ChessPieceType.Pawn);
        Assert.Equal("Queens 1", Shown());

        // Counts only active nodes, so a group without visible pieces drops out of the text.
        string Shown() =>
            string.Join(
                ", ",
                row.Node.Children.Where(group => group.Active)
                    .Select(group => $"{group.Name} {group.Children.Count(piece => piece.Active)}")
            );
    }
}
