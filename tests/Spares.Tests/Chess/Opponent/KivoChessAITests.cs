using KivoChess.Chess;

namespace KivoChess.Spares.Tests;

public sealed class KivoChessAITests
{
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
