/*
 * Looks up positions in the opening book by their FEN and checks which moves follow. The played
 * text is turned into a position first, and each move comes back once for every opening that
 * continues with it. PickOpeningMove chooses one of these with the Random it is given, so a seed
 * fixes the choice.
 */
namespace KivoChess.Chess.Tests;

public class ChessGameOpeningTests
{
    private readonly ChessGameOpening _book = new();

    /// <summary>
    /// Each entry is a move and its number of occurrences. GroupBy keeps the order of first
    /// appearance, so the order of the book is tested too.
    /// </summary>
    [Theory]
    [InlineData("", "G1F3:2 E2E4:18 D2D4:14")]
    [InlineData("1.Nf3", "G8F6:1 D7D5:1")]
    [InlineData("1.e4", "E7E5:9 E7E6:2 C7C6:1 G8F6:1 D7D6:1 G7G6:1 D7D5:1 B8C6:1 C7C5:1")]
    [InlineData("1.e4 e6", "D2D3:1")]
    [InlineData("1.e4 e5", "G1F3:6 F2F4:1 B1C3:1 F1C4:1")]
    [InlineData("1.e4 e5 2.Nf3 Nc6", "F1B5:1 F1C4:3 D2D4:1")]
    [InlineData("1.e4 e5 2.Nf3 Nc6 3.Bc4", "F8C5:1 G8F6:1")]
    [InlineData("1.d4", "D7D5:7 G8F6:7")]
    [InlineData("1.d4 d5", "C2C4:4 G1F3:3")]
    [InlineData("1.d4 d5 2.Nf3 Nf6", "C1G5:1 E2E3:1 C1F4:1")]
    [InlineData("1.d4 Nf6 2.c4", "E7E6:2 G7G6:2 C7C5:1 E7E5:1 D7D6:1")]
    [InlineData("1.d4 Nf6 2.c4 g6 3.Nc3", "F8G7:1 D7D5:1")]
    [InlineData("1.Nf3 Nf6 2.c4 g6 3.b4 Bg7 4.Bb2 O-O 5.g3 b6 6.Bg2 Bb7", "E1G1:1")]
    [InlineData("1.e4 e5 2.Nf3 Nc6 3.Bb5", "")] // end of an opening
    [InlineData("1.Nf3 d5 2.d4", "")] // same pieces as in an opening, but other move counters
    public void The_book_returns_the_next_move_of_every_opening_that_reaches_a_position(string played, string expected)
    {
        var moves = _book.GetOpeningMove(ChessGame.FromAlgebraicNotation(played).ChessPosition.FEN);

        Assert.Equal(
            expected,
            string.Join(' ', moves.GroupBy(move => move).Select(same => $"{same.Key}:{same.Count()}"))
        );
    }

    [Fact]
    public void The_same_random_seed_chooses_the_same_move_from_the_book()
    {
        var start = new ChessPosition().FEN;

        // Each call gets a fresh Random, since drawing from a shared one would advance it.
        Assert.Equal(_book.PickOpeningMove(start, new Random(7)), _book.PickOpeningMove(start, new Random(7)));
        Assert.Contains(_book.PickOpeningMove(start, new Random(7))!.Value, _book.GetOpeningMove(start));
        Assert.Null(_book.PickOpeningMove("unknown", new Random(7)));
    }
}
