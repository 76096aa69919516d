namespace KivoChess.Chess;

/// <summary>One point of view from which a move is judged. A high rating is good for the side that made the move.</summary>
internal abstract class ChessAIBoardRater(double weight)
{
    protected double Weight => weight;

    public abstract double RatingFor(MoveTrial trial);
}
