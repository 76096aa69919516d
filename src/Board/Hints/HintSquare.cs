using KivoChess.Chess;

namespace KivoChess.Board;

/// <summary>What there is to say about one square. A square may have several such entries.</summary>
/// <param name="Attackers">For a destination: where the opponent's pieces stand that could take there.</param>
/// <param name="CaptureNextMoveTargets">For a destination: what the piece could take from there.</param>
public readonly record struct HintSquare(
    ChessSquare ChessSquare, HintType HintType, ChessSquare[] Attackers, ChessSpace[] CaptureNextMoveTargets)
{
    public HintSquare(ChessSquare square, HintType type) : this(square, type, [], []) { }
}
