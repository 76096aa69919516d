namespace KivoChess.Chess;

/// <summary>
/// A computer opponent that rates positions with other weights than <see cref="ChessAI"/>. Material has the same weight
/// at all levels except the medium one, and threats have hardly any at the easy level.
/// </summary>
public sealed class KivoChessAI : ChessAI
{
    private const int Easy = 3;
    private const int Medium = 5;

    public KivoChessAI(DifficultyLevel level)
        : base(level)
    {
        var bounds = level.Difficulty switch
        {
            Medium => new MediumBoardRatersBoundsProvider(),
            Easy => new EasyBoardRatersBoundsProvider(),
            _ => new BoardRatersBoundsProvider(),
        };
        foreach (var rater in BoardRaters)
            rater.SetWeight(bounds.GetBoundsForBoardRater(rater), level.RelativeStrength);
    }
}
