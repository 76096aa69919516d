using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>One hint for a square. A square can have several.</summary>
/// <param name="Attackers">
/// Squares of the opponent's pieces that could capture on this destination. Empty for other hints.
/// </param>
/// <param name="CaptureNextMoveTargets">
/// Pieces that the selected piece could capture next from this destination. Empty for other hints.
/// </param>
public readonly record struct HintSquare(
    ChessSquare ChessSquare,
    HintType HintType,
    ChessSquare[] Attackers,
    ChessSpace[] CaptureNextMoveTargets
)
{
    public HintSquare(ChessSquare square, HintType type)
        : this(square, type, [], []) { }
}
