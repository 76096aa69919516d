namespace KivoChess.Chess;

/// <summary>One point of view from which a move is judged. A high rating is good for the side that made the move.</summary>
internal abstract class ChessAIBoardRater(double weight)
{
    public double Weight { get; private set; } = weight;

    public abstract double RatingFor(MoveTrial trial);

    public void SetWeight((double Lower, double Upper) bounds, double multiplier) => Weight = WeightBetween(bounds, multiplier);

    /// <summary>As far between the two bounds as the multiplier says, and beyond them when it is below 0 or above 1.</summary>
    public static double WeightBetween((double Lower, double Upper) bounds, double multiplier) =>
        (bounds.Upper - bounds.Lower) * multiplier + bounds.Lower;
}
