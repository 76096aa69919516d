namespace KivoChess.Chess;

/// <summary>
/// Base class of the raters, each of which judges a move by one criterion. A high rating is good for the side that made
/// the move.
/// </summary>
internal abstract class ChessAIBoardRater(double weight)
{
    public double Weight { get; private set; } = weight;

    public abstract double RatingFor(MoveTrial trial);

    public void SetWeight((double Lower, double Upper) bounds, double multiplier) =>
        Weight = WeightBetween(bounds, multiplier);

    /// <summary>
    /// Returns the weight of a criterion: the lower bound for a multiplier of 0, the upper bound for 1, and values
    /// between or beyond them for others.
    /// </summary>
    public static double WeightBetween((double Lower, double Upper) bounds, double multiplier) =>
        (bounds.Upper - bounds.Lower) * multiplier + bounds.Lower;
}
