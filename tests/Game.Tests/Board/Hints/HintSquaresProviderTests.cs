/*
 * Checks which hints a selected piece gets, from given positions. Each case builds a game,
 * collects the opponent's attacks, asks the provider for the hints of one piece and turns them
 * into a line of text, which is compared with the expected line. Since whole lines are compared,
 * the order of the hints and a square that appears twice count as well.
 */
using KivoChess.Chess;

namespace KivoChess.Game.Tests;

public sealed class HintSquaresProviderTests
{
    // Expected hints in drawing order, as "square=type". Brackets contain the pieces that attack the square, and after
    // ">" the pieces that could be captured from there.
    [Theory]
    [InlineData("no way to go", "4k3/8/8/8/8/4p3/4P3/4K3 w - - 0 1", "e2", "e2=4")]
    [InlineData("attacked now", "4k3/8/8/8/7b/8/5P2/4K3 w - - 0 1", "f2", "f2=4 h4=14")]
    [InlineData(
        "attacked behind its own back",
        "4k3/8/8/8/8/K7/4P3/4r3 w - - 0 1",
        "e2",
        "e2=4 e3=1[e1] e4=1[e1] e1=14"
    )]
    [InlineData(
        "the king may not take what is defended",
        "8/8/8/3k4/8/3P4/4P3/4K3 w - - 0 1",
        "e2",
        "e2=4 e3=2 e4=6[>d5] d5=5"
    )]
    [InlineData(
        "alone and defended",
        "4k3/8/2p5/1p1n4/8/2N5/8/4K3 w - - 0 1",
        "c3",
        "c3=4 b1=2 d1=2 a2=2 e2=2 a4=1[b5] b5=12 e4=2 b5=13[c6] c6=12 d5=13[c6] d5=14"
    )]
    [InlineData("in passing", "4k3/8/8/3pP3/8/8/8/4K3 w - d6 0 2", "e5", "e5=4 d6=7[>d5] d5=3 e6=2")]
    [InlineData(
        "both castlings",
        "4k3/8/8/8/8/8/P6P/R3K2R w KQ - 0 1",
        "e1",
        "e1=4 c1=10 d1=2 f1=2 g1=11 d2=2 e2=2 f2=2"
    )]
    [InlineData(
        "castling into a capture",
        "4k3/8/8/8/8/8/P5pP/R3K3 w Q - 0 1",
        "e1",
        "e1=4 c1=10 d1=2 d2=2 e2=2 f2=6[>g2] g2=5"
    )]
    [InlineData(
        "one target from two squares",
        "4k3/8/8/8/8/3p4/8/R3K3 w - - 0 1",
        "a1",
        "a1=4 b1=2 c1=2 d1=6[>d3] a2=2 a3=6[>d3] a4=2 a5=2 a6=2 a7=2 a8=6[>e8] d3=5 e8=5"
    )]
    public void Every_square_has_the_right_hints(string what, string fen, string piece, string expected)
    {
        var game = new ChessGame(ChessPosition.FromFEN(fen));
        var attacks = new PlayerUnderAttackSquaresProvider(game, ChessColor.White);
        // Collects the attacks before the hint provider uses them. White is the player in all
        // cases.
        attacks.GetOpponentAttacks();
        var square = ChessSquare.Parse(piece);
        var hints = new HintSquaresProvider(game, attacks).GetSquares(game.MovableForPiece(square), square);
        // The name of the case stands on both sides, so it changes nothing in the comparison but
        // appears in the message of a failure.
        Assert.Equal(what + ": " + expected, what + ": " + string.Join(' ', hints.Select(Text)));
        // Looking for hints must leave the position as it was, including the turn, the castling
        // rights and the move counters.
        Assert.Equal(fen, game.ChessPosition.FEN);
    }

    private static string Text(HintSquare hint)
    {
        // The number is the value of the hint's type, so changing the order or values of that enum
        // changes the expected texts.
        var text = $"{hint.ChessSquare.Name}={(int)hint.HintType}";
        var (attackers, targets) = (
            Names(hint.Attackers),
            Names(hint.CaptureNextMoveTargets.Select(target => target.Square))
        );
        // Targets decide first: with targets but no attackers the text is like "e4=6[>d5]", with
        // attackers only like "e3=1[e1]", and with neither the brackets are left out, like "e3=2".
        return targets.Length > 0 ? $"{text}[{attackers}>{targets}]"
            : attackers.Length > 0 ? $"{text}[{attackers}]"
            : text;
    }

    /// <summary>
    /// Gives an empty string for no squares, which is why Text can decide by length. Several names
    /// are joined by commas without spaces, because spaces separate the hints.
    /// </summary>
    private static string Names(IEnumerable<ChessSquare> squares) =>
        string.Join(',', squares.Select(square => square.Name));
}
