namespace KivoChess.Chess;

/// <summary>
/// The computer opponent. It tries every move, has the position after it rated from several points of view, and plays the
/// best one, the first of equals. It looks no further, and it never castles or takes en passant: its strength lies in the weights.
/// </summary>
public class ChessAI
{
    private static readonly BoardRatersBoundsProvider _bounds = new();

    public ChessAI(DifficultyLevel level)
    {
        // The material bounds run downwards, so a strong opponent sacrifices.
        var multiplier = level.Multiplier;
        BoardRaters =
        [
            new ChessAIBoardRaterCenterOwnership(Weight(_bounds.CenterOwnership)),
            new ChessAIBoardRaterMobilityDominance(Weight(_bounds.MobilityDominance)),
            new BoardRaterCenterMobilityDominance(Weight(_bounds.CenterMobilityDominance)),
            new ChessAIBoardRaterPawnProgression(Weight(_bounds.PawnProgression)),
            new ChessAIBoardRaterKingSurroundingPossession(Weight(_bounds.KingSurroundingPossession)),
            new ChessAIBoardRaterCenterFourOccupation(Weight(_bounds.CenterFourOccupation)),
            new ChessAIBoardRaterCountPieces(Weight((10, 3))),
        ];
        if (multiplier != 0)
        {
            BoardRaters.AddRange(
            [
                new ChessAIBoardRaterOpponentCheckMateOpportunity(Weight(_bounds.OpponentCheckMateOpportunity)),
                new ChessAIBoardRaterThreatenedPieces(Weight(_bounds.ThreatenedPieces)),
                new ChessAIBoardRaterCastle(Weight(_bounds.Castle)),
            ]);
        }
        if (multiplier > 0.5)
        {
            BoardRaters.AddRange(
            [
                new ChessAIBoardRaterEndGameForceCheckKing(Weight(_bounds.EndGameForceCheckKing)),
                new ChessAIBoardRaterShouldFinishGame(Weight(_bounds.ShouldFinishGame)),
                new ChessAIBoardRaterStickToOpponentKing(Weight(_bounds.StickToOpponentKing)),
            ]);
        }

        double Weight((double Lower, double Upper) bounds) => ChessAIBoardRater.WeightBetween(bounds, multiplier);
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
            trial.Make(move);
            var rating = 0.0;
            foreach (var rater in BoardRaters)
                rating += rater.RatingFor(trial);
            ratings.Add((move, rating));
            trial.TakeBack();
        }
        return ratings;
    }
}
