namespace KivoChess.Chess;

public enum MoveException
{
    MissingPiece,
    IllegalMove,
    InvalidPromotion,
}

/// <summary>
/// Thrown for a move that cannot be made. <paramref name="description"/> is the square, the move or the piece that is
/// wrong.
/// </summary>
public sealed class ChessMoveException(MoveException kind, string description)
    : Exception(
        kind switch
        {
            MoveException.MissingPiece => $"Attempting to make a move on ChessSquare {description} with empty piece.",
            MoveException.IllegalMove => $"Attempting to make an illegal move {description}",
            _ => $"Attempting to make an invalid promotion for piece {description}",
        }
    )
{
    public MoveException Kind => kind;
}
