namespace KivoChess.Chess;

/// <summary>
/// The computer opponent. It tries every move, has the position after it rated from several points of view, and plays the
/// best one, the first of equals. It looks no further, and it never castles or takes en passant: its strength lies in the weights.
/// </summary>
public class ChessAI
{
    public ChessAI(DifficultyLevel level)
    {
        // What each point of view weighs at the lowest level and at the highest. Material runs downwards, so a strong opponent sacrifices.
        var multiplier = level.Multiplier;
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
            BoardRaters.AddRange(
            [
                new ChessAIBoardRaterOpponentCheckMateOpportunity(Weight(0, 2)),
                new ChessAIBoardRaterThreatenedPieces(Weight(0, 10)),
                new ChessAIBoardRaterCastle(Weight(0, 1.5)),
            ]);
        }
        if (multiplier > 0.5)
        {
            BoardRaters.AddRange(
            [
                new ChessAIBoardRaterEndGameForceCheckKing(Weight(0, 3)),
                new ChessAIBoardRaterShouldFinishGame(Weight(0, 3)),
                new ChessAIBoardRaterStickToOpponentKing(Weight(1, 3)),
            ]);
        }

        double Weight(double lower, double upper) => ChessAIBoardRater.WeightBetween((lower, upper), multiplier);
    }

    internal List<ChessAIBoardRater> BoardRaters { get; }

    /// <summary>The move to play, and none only when the game is over. The game itself is left alone.</summary>
    public ChessMove? SearchMove(ChessGame game)
    {
        var ratings = RateBoardAfterEachMove(game);
        if (ratings.Count == 0)
        {
            // Where castling or an en-passant capture is all that is left, it has to be played after all.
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

    /// <summary>Every move that the opponent considers, in order, with the sum of its ratings.</summary>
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
