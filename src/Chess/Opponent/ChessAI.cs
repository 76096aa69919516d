namespace KivoChess.Chess;

/// <summary>
/// The computer opponent. It rates the position after each move and plays the best move, or the first of equal ones. It
/// does not look further ahead, and never considers castling or en passant.
/// </summary>
public class ChessAI
{
    public ChessAI(DifficultyLevel level)
    {
        // Each criterion has a weight for a weak opponent (multiplier 0) and for a strong one (1). Material becomes
        // less important, so that a strong opponent sacrifices pieces.
        var multiplier = level.RelativeStrength;
        BoardRaters =
        [
            new ChessAIBoardRaterCenterOwnership(Weight(0.1, 0.3)),
            new ChessAIBoardRaterMobilityDominance(Weight(0, 0.1)),
            new BoardRaterCenterMobilityDominance(Weight(0, 0.3)),
            new ChessAIBoardRaterPawnProgression(Weight(0.5, 10)),
            new ChessAIBoardRaterKingSurroundingPossession(Weight(0, 0.3)),
            new ChessAIBoardRaterCenterFourOccupation(Weight(0.1, 0.3)),
            new ChessAIBoardRaterCountPieces(Weight(10, 3)),
        ];
        if (multiplier != 0)
        {
            BoardRaters.AddRange([
                new ChessAIBoardRaterOpponentCheckMateOpportunity(Weight(0, 2)),
                new ChessAIBoardRaterThreatenedPieces(Weight(0, 10)),
                new ChessAIBoardRaterCastle(Weight(0, 1.5)),
            ]);
        }
        if (multiplier > 0.5)
        {
            BoardRaters.AddRange([
                new ChessAIBoardRaterEndGameForceCheckKing(Weight(0, 3)),
                new ChessAIBoardRaterShouldFinishGame(Weight(0, 3)),
                new ChessAIBoardRaterStickToOpponentKing(Weight(1, 3)),
            ]);
        }

        double Weight(double lower, double upper) => ChessAIBoardRater.WeightBetween((lower, upper), multiplier);
    }

    internal List<ChessAIBoardRater> BoardRaters { get; }

    /// <summary>Returns the best move, or null if the game is over. Does not change the game.</summary>
    public ChessMove? SearchMove(ChessGame game)
    {
        var ratings = RateBoardAfterEachMove(game);
        if (ratings.Count == 0)
        {
            // No move was rated. If castling or an en passant capture is the only legal move, it has to be played.
            return game.AllAvailableMoves() is [var only, ..] ? only : null;
        }

        var best = ratings[0];
        foreach (var rated in ratings)
        {
            if (rated.Rating > best.Rating)
                best = rated;
        }
        return best.Move;
    }

    /// <summary>Returns every move that the opponent considers, with the sum of its ratings.</summary>
    public List<(ChessMove Move, double Rating)> RateBoardAfterEachMove(ChessGame game)
    {
        var ratings = new List<(ChessMove Move, double Rating)>();
        if (game.HasGameFinished)
            return ratings;

        var trial = new MoveTrial(game);
        foreach (var move in trial.Candidates)
        {
            trial.Execute(move);
            var rating = 0.0;
            foreach (var rater in BoardRaters)
                rating += rater.RatingFor(trial);
            ratings.Add((move, rating));
            trial.Undo();
        }
        return ratings;
    }
}
