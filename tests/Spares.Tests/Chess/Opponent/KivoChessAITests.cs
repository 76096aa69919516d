using KivoChess.Chess;
using KivoChess.Demo;

namespace KivoChess.Spares.Tests;

public sealed class KivoChessAITests
{
    [Fact]
    public void A_scripted_opening_has_moves_only_for_odd_numbers()
    {
        var script = new ChessGameOpening13();

        Assert.Equal(
            ["A1A1", "C8C6", "A1A1", "E1C3", "A1A1", "A3C3", "A1A1", "A1A1"],
            Enumerable.Range(0, 8).Select(number => script.GetMove(number).ToString())
        );
    }

    [Theory]
    [InlineData(ChessPieceType.Knight, ChessPieceType.Rook, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.Knight, false)]
    [InlineData(ChessPieceType.Bishop, ChessPieceType.King, true)]
    [InlineData(ChessPieceType.Rook, ChessPieceType.King, false)]
    [InlineData(ChessPieceType.Queen, ChessPieceType.King, false)]
    public void Pieces_are_compared_by_value(ChessPieceType left, ChessPieceType right, bool isLess) =>
        Assert.Equal(isLess, left.Compare(right));

    [Fact]
    public void Indices_can_be_mirrored() =>
        Assert.Equal(
            (56, 57, 7),
            (
                0.ComputeFlippedVerticalSquareIndex(),
                1.ComputeFlippedVerticalSquareIndex(),
                0.ComputeFlippedHorizontalSquareIndex()
            )
        );

    // Weights of the ratings from which this opponent calculates the value of a position.
    [Theory]
    [InlineData(3, "0.05 -0.025 0.05 -1.875 -0.075 0.05 2.9875 -0.5 -0.0125 -0.375")]
    [InlineData(5, "0.1 0 0.1 0.5 0 0.1 10")]
    [InlineData(7, "0.2 0.05 0.2 5.25 0.15 0.2 3 1 5 0.75")]
    [InlineData(10, "0.55 0.225 0.55 21.875 0.675 0.55 3 4.5 22.5 3.375 6.75 6.75 5.5")]
    public void The_spare_opponent_has_other_weights_for_each_level(int level, string weights) =>
        Assert.Equal(
            weights,
            string.Join(' ', new KivoChessAI(new(level)).BoardRaters.Select(rater => $"{rater.Weight:0.####}"))
        );
}
