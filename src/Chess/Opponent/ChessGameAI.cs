/*
 * Pairs a game with one ChessAI, built from the level and used for each search; AITurnToMove
 * returns the move it finds without playing it.
 */
namespace KivoChess.Chess;

public class ChessGameAI(
    DifficultyLevel level,
    ChessPosition position,
    ChessGameFinish? finish = null,
    ChessGameFinishOption? finishOption = null
) : ChessGame(position, finish, finishOption)
{
    private readonly ChessAI _ai = new(level);

    public ChessGameAI(DifficultyLevel level)
        : this(level, new ChessPosition()) { }

    public DifficultyLevel Level => level;
    public override bool HasAI => true;

    public override ChessMove? AITurnToMove() => _ai.SearchMove(this);
}
