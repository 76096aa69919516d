using System.Collections;

namespace KivoChess.Chess;

/// <summary>
/// The pieces on the board, stored in three ways: sets of squares by piece and colour to find attacks quickly, the
/// piece on each square, and the occupied squares in the order in which the computer opponent tries moves.
/// </summary>
public sealed class ChessBoard : IEnumerable<ChessSpace>
{
    // Start squares of White's pieces by piece type. Black's are the same, mirrored from top to bottom.
    private static readonly ulong[] _startSquares = [0xFF00, 0x42, 0x24, 0x81, 0x08, 0x10];

    private readonly ChessBitBoard[] _squaresByPiece = new ChessBitBoard[12];
    private readonly ChessBitBoard[] _squaresByColor = new ChessBitBoard[2];
    private readonly ChessPiece?[] _pieceBySquare = new ChessPiece?[64];

    /// <summary>Creates a board with the start position.</summary>
    public ChessBoard()
    {
        SquaresInSearchOrder = new SquaresInSearchOrder();
        foreach (var color in Enum.GetValues<ChessColor>())
        {
            foreach (var type in Enum.GetValues<ChessPieceType>())
            {
                var piece = new ChessPiece(type, color);
                foreach (var square in StartFor(piece))
                    Put(piece, square);
            }
        }
    }

    private ChessBoard(ChessBoard other)
    {
        other._squaresByPiece.CopyTo(_squaresByPiece, 0);
        other._squaresByColor.CopyTo(_squaresByColor, 0);
        other._pieceBySquare.CopyTo(_pieceBySquare, 0);
        SquaresInSearchOrder = other.SquaresInSearchOrder.Clone();
    }

    public ChessPiece? this[ChessSquare square]
    {
        get => _pieceBySquare[(int)square];
        internal set
        {
            if (this[square] is not null)
                Remove(square);
            if (value is { } piece)
                Put(piece, square);
        }
    }

    public ChessBitBoard OccupiedSquares => _squaresByColor[0] | _squaresByColor[1];

    /// <summary>Occupied squares with their pieces, in the order in which the computer opponent tries moves.</summary>
    public IEnumerable<ChessSpace> OccupiedSpaces
    {
        get
        {
            var spaces = new List<ChessSpace>(32);
            foreach (var square in SquaresInSearchOrder)
                spaces.Add(new ChessSpace(square, this[square]));
            return spaces;
        }
    }

    /// <summary>The board drawn as text, for logs.</summary>
    public string Ascii =>
        AsciiBoard.Draw(square =>
            this[square] is { } piece
                ? piece.Character.ToString().PadRight(piece.Color.IsWhite ? 3 : 4)
                : ".".PadRight(5)
        );

    internal SquaresInSearchOrder SquaresInSearchOrder { get; }

    /// <summary>Returns the squares on which pieces of this type and colour start.</summary>
    public static ChessBitBoard StartFor(ChessPiece piece)
    {
        var white = new ChessBitBoard(_startSquares[(int)piece.Type]);
        return piece.Color.IsWhite ? white : white.FlippedVertically;
    }

    public ChessBitBoard Bitboard(ChessPiece piece) => _squaresByPiece[piece.RawValue];

    public ChessBitBoard Bitboard(ChessPieceType type, ChessColor color) => _squaresByPiece[(int)type * 2 + (int)color];

    public ChessBitBoard Bitboard(ChessColor color) => _squaresByColor[(int)color];

    public bool HasMajorPiece(ChessColor color) =>
        !(Bitboard(ChessPieceType.Queen, color) | Bitboard(ChessPieceType.Rook, color)).IsEmpty;

    public ChessSquare? SquareForKing(ChessColor color) => Bitboard(ChessPieceType.King, color).LowestSquare;

    /// <summary>Returns the pieces of a colour that attack the square.</summary>
    public ChessBitBoard Attackers(ChessSquare square, ChessColor color) => Attackers(square, color, OccupiedSquares);

    /// <summary>
    /// Returns the pieces of a colour that would attack the square if only the given squares were occupied.
    /// </summary>
    internal ChessBitBoard Attackers(ChessSquare square, ChessColor color, ChessBitBoard occupied)
    {
        // A knight attacks this square from exactly the squares that a knight on it would attack. The same holds for
        // the other pieces. For pawns, the colours are swapped.
        var queens = Bitboard(ChessPieceType.Queen, color);
        return ChessAttackTable.PawnAttacks(square, color.Inverse()) & Bitboard(ChessPieceType.Pawn, color)
            | ChessAttackTable.KnightAttacks(square) & Bitboard(ChessPieceType.Knight, color)
            | ChessAttackTable.KingAttacks(square) & Bitboard(ChessPieceType.King, color)
            | ChessAttackTable.BishopAttacks(square, occupied) & (Bitboard(ChessPieceType.Bishop, color) | queens)
            | ChessAttackTable.RookAttacks(square, occupied) & (Bitboard(ChessPieceType.Rook, color) | queens);
    }

    /// <summary>Returns the pieces that give check to the king of a colour. Empty if it has no king.</summary>
    public ChessBitBoard AttackersToKing(ChessColor color) =>
        SquareForKing(color) is { } king ? Attackers(king, color.Inverse()) : default;

    public bool HasSamePiecePlacementAs(ChessBoard other) =>
        _squaresByPiece.AsSpan().SequenceEqual(other._squaresByPiece);

    public ChessBoard Clone() => new(this);

    /// <summary>Enumerates all 64 squares, from A1 to H8.</summary>
    public IEnumerator<ChessSpace> GetEnumerator()
    {
        for (var square = ChessSquare.A1; square <= ChessSquare.H8; square++)
            yield return new ChessSpace(square, this[square]);
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal void Put(ChessPiece piece, ChessSquare square)
    {
        ToggleSquare(piece, ChessBitBoard.Of(square));
        _pieceBySquare[(int)square] = piece;
        SquaresInSearchOrder.Add(square);
    }

    internal void Remove(ChessSquare square)
    {
        ToggleSquare(_pieceBySquare[(int)square]!.Value, ChessBitBoard.Of(square));
        _pieceBySquare[(int)square] = null;
        SquaresInSearchOrder.Remove(square);
    }

    /// <summary>
    /// Moves a piece to an empty square. <paramref name="placedPiece"/> differs from the moved piece only when a pawn
    /// is promoted or a promotion is undone.
    /// </summary>
    internal void Move(ChessSquare from, ChessSquare to, ChessPiece placedPiece)
    {
        ToggleSquare(_pieceBySquare[(int)from]!.Value, ChessBitBoard.Of(from));
        ToggleSquare(placedPiece, ChessBitBoard.Of(to));
        _pieceBySquare[(int)from] = null;
        _pieceBySquare[(int)to] = placedPiece;
        SquaresInSearchOrder.Move(from, to);
    }

    private void ToggleSquare(ChessPiece piece, ChessBitBoard square)
    {
        _squaresByPiece[piece.RawValue] ^= square;
        _squaresByColor[(int)piece.Color] ^= square;
    }
}
