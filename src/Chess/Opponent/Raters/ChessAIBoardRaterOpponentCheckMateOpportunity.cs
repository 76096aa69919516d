/*
 * Tries the replies in turn on the trial's own position and stops at the first one that mates the
 * mover.
 */
namespace KivoChess.Chess;

/// <summary>Avoids moves after which the opponent can checkmate immediately.</summary>
internal sealed class ChessAIBoardRaterOpponentCheckMateOpportunity(double weight) : ChessAIBoardRater(weight)
{
    public override double RatingFor(MoveTrial trial)
    {
        foreach (var reply in trial.Replies)
        {
            var done = trial.Position.Execute(reply);
            var isMate = trial.Position.KingIsChecked && !trial.Position.HasLegalMove();
            // Has to come before the return, because the raters that follow read the same
            // position.
            trial.Position.Undo(done);
            if (isMate)
                return -10000 * Weight;
        }
        return 0;
    }
}
