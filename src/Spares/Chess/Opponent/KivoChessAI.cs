namespace KivoChess.Chess;

/// <summary>
/// The same opponent with other weights: material counts alike at every level but the medium one, and at the easy one
/// threats hardly count.
/// </summary>
public sealed class KivoChessAI : ChessAI
{
    private const int Easy = 3;
    private const int Medium = 5;

    public KivoChessAI(DifficultyLevel level) : base(level)
    {
        var bounds = level.Difficulty switch
        {
            Medium => new MediumBoardRatersBoundsProvider(),
            Easy => new EasyBoardRatersBoundsProvider(),
            _ => new BoardRatersBoundsProvider(),
        };
        foreach (var rater in BoardRaters)
            rater.SetWeight(bounds.GetBoundsForBoardRater(rater), level.Multiplier);
    }
}
