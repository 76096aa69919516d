/*
 * Gives each criterion of the computer opponent a pair of weight limits. KivoChessAI chooses one
 * provider by difficulty, asks it for the limits of each rater and passes them to SetWeight
 * together with the level's relative strength. The lookup reads virtual properties, so a subclass
 * changes a range by overriding its property and needs no lookup of its own.
 */
namespace KivoChess.Chess;

/// <summary>
/// Lowest and highest weight of each criterion by which the computer opponent rates a position. The weight depends on
/// the difficulty level.
/// </summary>
internal class BoardRatersBoundsProvider
{
    public virtual (double Lower, double Upper) CenterOwnership => (0.1, 0.3);
    public virtual (double Lower, double Upper) MobilityDominance => (0, 0.1);
    public virtual (double Lower, double Upper) CenterMobilityDominance => (0, 0.3);
    public virtual (double Lower, double Upper) PawnProgression => (0.5, 10);
    public virtual (double Lower, double Upper) KingSurroundingPossession => (0, 0.3);
    public virtual (double Lower, double Upper) CenterFourOccupation => (0.1, 0.3);
    /// <summary>
    /// Both ends are equal, so this range holds a single value.
    /// </summary>
    public virtual (double Lower, double Upper) CountPieces => (3, 3);
    public virtual (double Lower, double Upper) OpponentCheckMateOpportunity => (0, 2);
    public virtual (double Lower, double Upper) ThreatenedPieces => (0, 10);
    public virtual (double Lower, double Upper) Castle => (0, 1.5);
    public virtual (double Lower, double Upper) EndGameForceCheckKing => (0, 3);
    public virtual (double Lower, double Upper) ShouldFinishGame => (0, 3);
    public virtual (double Lower, double Upper) StickToOpponentKing => (1, 3);

    /// <summary>
    /// Chooses by the rater's type. Null and types without an arm of their own reach the last one
    /// and get (0, 0.3), so a new rater needs an arm here to have its own range.
    /// </summary>
    public (double Lower, double Upper) GetBoundsForBoardRater(ChessAIBoardRater? boardRater) =>
        boardRater switch
        {
            // Occupying and attacking the centre have the same limits.
            ChessAIBoardRaterCenterOwnership or BoardRaterCenterMobilityDominance => CenterOwnership,
            ChessAIBoardRaterMobilityDominance => MobilityDominance,
            ChessAIBoardRaterPawnProgression => PawnProgression,
            ChessAIBoardRaterKingSurroundingPossession => KingSurroundingPossession,
            ChessAIBoardRaterCenterFourOccupation => CenterFourOccupation,
            ChessAIBoardRaterCountPieces => CountPieces,
            ChessAIBoardRaterOpponentCheckMateOpportunity => OpponentCheckMateOpportunity,
            ChessAIBoardRaterThreatenedPieces => ThreatenedPieces,
            ChessAIBoardRaterCastle => Castle,
            ChessAIBoardRaterEndGameForceCheckKing => EndGameForceCheckKing,
            ChessAIBoardRaterShouldFinishGame => ShouldFinishGame,
            ChessAIBoardRaterStickToOpponentKing => StickToOpponentKing,
            _ => CenterMobilityDominance,
        };
}

/// <summary>
/// Narrows threats from an upper limit of 10 to 0.05, and lets the weight of pieces reach 3.05. The
/// other ranges are inherited.
/// </summary>
internal sealed class EasyBoardRatersBoundsProvider : BoardRatersBoundsProvider
{
    public override (double Lower, double Upper) CountPieces => (3, 3.05);
    public override (double Lower, double Upper) ThreatenedPieces => (0, 0.05);
}

/// <summary>
/// Replaces only the range for counting pieces, so threats keep the base range of (0, 10) here.
/// </summary>
internal sealed class MediumBoardRatersBoundsProvider : BoardRatersBoundsProvider
{
    public override (double Lower, double Upper) CountPieces => (10, 3);
}
