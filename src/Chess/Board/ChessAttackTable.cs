using System.Numerics;

namespace KivoChess.Chess;

/// <summary>
/// Returns the squares that a piece attacks. Those of pawns, knights and kings come from tables. Bishops, rooks and
/// queens attack in straight lines, up to and including the first piece in their way.
/// </summary>
public static class ChessAttackTable
{
    private static readonly ChessBitBoard[] _whitePawnAttacks = BuildTable(s =>
        s.Shifted(ShiftDirection.NorthEast) | s.Shifted(ShiftDirection.NorthWest)
    );
    private static readonly ChessBitBoard[] _blackPawnAttacks = BuildTable(s =>
        s.Shifted(ShiftDirection.SouthEast) | s.Shifted(ShiftDirection.SouthWest)
    );
    private static readonly ChessBitBoard[] _knightAttacks = BuildTable(KnightLeaps);
    private static readonly ChessBitBoard[] _kingAttacks = BuildTable(KingSteps);

    private static readonly ChessBitBoard[] _northRays = BuildRays(ShiftDirection.North);
    private static readonly ChessBitBoard[] _southRays = BuildRays(ShiftDirection.South);
    private static readonly ChessBitBoard[] _eastRays = BuildRays(ShiftDirection.East);
    private static readonly ChessBitBoard[] _westRays = BuildRays(ShiftDirection.West);
    private static readonly ChessBitBoard[] _northEastRays = BuildRays(ShiftDirection.NorthEast);
    private static readonly ChessBitBoard[] _southEastRays = BuildRays(ShiftDirection.SouthEast);
    private static readonly ChessBitBoard[] _northWestRays = BuildRays(ShiftDirection.NorthWest);
    private static readonly ChessBitBoard[] _southWestRays = BuildRays(ShiftDirection.SouthWest);

    /// <summary>
    /// Builds the tables of attacked squares in advance, so that the first move does not have to wait for them.
    /// </summary>
    public static void SetupPiecesAttackTable() => _ = KingAttacks(ChessSquare.A1);

    public static ChessBitBoard PawnAttacks(ChessSquare square, ChessColor color) =>
        color.IsWhite ? _whitePawnAttacks[(int)square] : _blackPawnAttacks[(int)square];

    public static ChessBitBoard KnightAttacks(ChessSquare square) => _knightAttacks[(int)square];

    public static ChessBitBoard KingAttacks(ChessSquare square) => _kingAttacks[(int)square];

    /// <summary>
    /// Returns the squares that a bishop attacks: in each diagonal direction, all squares up to and including the first
    /// one in <paramref name="stoppers"/>.
    /// </summary>
    public static ChessBitBoard BishopAttacks(ChessSquare square, ChessBitBoard stoppers) =>
        CutAscendingRay(_northEastRays, square, stoppers)
        | CutAscendingRay(_northWestRays, square, stoppers)
        | CutDescendingRay(_southEastRays, square, stoppers)
        | CutDescendingRay(_southWestRays, square, stoppers);

    /// <summary>
    /// Returns the squares that a rook attacks: in each straight direction, all squares up to and including the first
    /// one in <paramref name="stoppers"/>.
    /// </summary>
    public static ChessBitBoard RookAttacks(ChessSquare square, ChessBitBoard stoppers) =>
        CutAscendingRay(_northRays, square, stoppers)
        | CutAscendingRay(_eastRays, square, stoppers)
        | CutDescendingRay(_southRays, square, stoppers)
        | CutDescendingRay(_westRays, square, stoppers);

    public static ChessBitBoard Attacks(ChessPiece piece, ChessSquare square, ChessBitBoard stoppers) =>
        piece.Type switch
        {
            ChessPieceType.Pawn => PawnAttacks(square, piece.Color),
            ChessPieceType.Knight => KnightAttacks(square),
            ChessPieceType.Bishop => BishopAttacks(square, stoppers),
            ChessPieceType.Rook => RookAttacks(square, stoppers),
            ChessPieceType.Queen => BishopAttacks(square, stoppers) | RookAttacks(square, stoppers),
            _ => KingAttacks(square),
        };

    // Returns the squares in one direction, up to and including the first stopper. Only for directions in which square
    // numbers increase. Without a stopper, H8 is used, so that nothing is cut off: no square follows it.
    private static ChessBitBoard CutAscendingRay(ChessBitBoard[] rays, ChessSquare square, ChessBitBoard stoppers)
    {
        var full = rays[(int)square];
        var first = BitOperations.TrailingZeroCount((full & stoppers).RawValue | 1UL << 63);
        return full ^ rays[first];
    }

    // Returns the squares in one direction, up to and including the first stopper. Only for directions in which square
    // numbers decrease. Without a stopper, A1 is used, so that nothing is cut off: no square is before it.
    private static ChessBitBoard CutDescendingRay(ChessBitBoard[] rays, ChessSquare square, ChessBitBoard stoppers)
    {
        var full = rays[(int)square];
        var first = BitOperations.Log2((full & stoppers).RawValue | 1);
        return full ^ rays[first];
    }

    private static ChessBitBoard[] BuildTable(Func<ChessBitBoard, ChessBitBoard> attacksFrom) =>
        [.. Enum.GetValues<ChessSquare>().Select(square => attacksFrom(ChessBitBoard.Of(square)))];

    private static ChessBitBoard[] BuildRays(ShiftDirection direction) =>
        BuildTable(square =>
        {
            var ray = default(ChessBitBoard);
            for (var step = square.Shifted(direction); !step.IsEmpty; step = step.Shifted(direction))
                ray |= step;
            return ray;
        });

    private static ChessBitBoard KingSteps(ChessBitBoard square)
    {
        var sides = square.Shifted(ShiftDirection.East) | square.Shifted(ShiftDirection.West);
        var row = square | sides;
        return sides | row.Shifted(ShiftDirection.North) | row.Shifted(ShiftDirection.South);
    }

    private static ChessBitBoard KnightLeaps(ChessBitBoard square)
    {
        var one = square.Shifted(ShiftDirection.East) | square.Shifted(ShiftDirection.West);
        var two =
            square.Shifted(ShiftDirection.East).Shifted(ShiftDirection.East)
            | square.Shifted(ShiftDirection.West).Shifted(ShiftDirection.West);
        return two.Shifted(ShiftDirection.North)
            | two.Shifted(ShiftDirection.South)
            | one.Shifted(ShiftDirection.North).Shifted(ShiftDirection.North)
            | one.Shifted(ShiftDirection.South).Shifted(ShiftDirection.South);
    }
}
