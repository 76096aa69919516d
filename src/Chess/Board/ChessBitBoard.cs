using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Text;

namespace KivoChess.Chess;

public enum ShiftDirection
{
    North,
    South,
    East,
    West,
    NorthEast,
    SouthEast,
    NorthWest,
    SouthWest,
}

/// <summary>
/// A set of squares, with one bit for each square. Enumerating it returns the squares in order, from A1 to H8.
/// </summary>
public readonly record struct ChessBitBoard(ulong RawValue)
{
    private const ulong NotColumnA = 0xFEFEFEFEFEFEFEFE;
    private const ulong NotColumnH = 0x7F7F7F7F7F7F7F7F;

    public static ChessBitBoard Of(ChessSquare square) => new(1UL << (int)square);

    public bool IsEmpty => RawValue == 0;
    public int Count => BitOperations.PopCount(RawValue);

    /// <summary>Lowest square of the set, or null if the set is empty.</summary>
    public ChessSquare? LowestSquare => IsEmpty ? null : (ChessSquare)BitOperations.TrailingZeroCount(RawValue);

    public bool this[ChessSquare square] => (RawValue >> (int)square & 1) != 0;

    /// <summary>
    /// Returns the set with all squares moved one step. Squares that would leave the board are dropped.
    /// </summary>
    public ChessBitBoard Shifted(ShiftDirection direction) =>
        new(
            direction switch
            {
                ShiftDirection.North => RawValue << 8,
                ShiftDirection.South => RawValue >> 8,
                ShiftDirection.East => RawValue << 1 & NotColumnA,
                ShiftDirection.West => RawValue >> 1 & NotColumnH,
                ShiftDirection.NorthEast => RawValue << 9 & NotColumnA,
                ShiftDirection.SouthEast => RawValue >> 7 & NotColumnA,
                ShiftDirection.NorthWest => RawValue << 7 & NotColumnH,
                ShiftDirection.SouthWest => RawValue >> 9 & NotColumnH,
                _ => throw new ArgumentOutOfRangeException(nameof(direction)),
            }
        );

    /// <summary>The set mirrored vertically: row 1 becomes row 8.</summary>
    public ChessBitBoard FlippedVertically => new(BinaryPrimitives.ReverseEndianness(RawValue));

    /// <summary>The set mirrored horizontally: column A becomes column H.</summary>
    public ChessBitBoard FlippedHorizontally
    {
        get
        {
            // Swaps neighbouring bits, then pairs of bits, then the two halves of each row.
            var x = RawValue;
            x = x >> 1 & 0x5555555555555555 | (x & 0x5555555555555555) << 1;
            x = x >> 2 & 0x3333333333333333 | (x & 0x3333333333333333) << 2;
            x = x >> 4 & 0x0F0F0F0F0F0F0F0F | (x & 0x0F0F0F0F0F0F0F0F) << 4;
            return new ChessBitBoard(x);
        }
    }

    /// <summary>The set drawn as a board, for logs.</summary>
    public string Ascii
    {
        get
        {
            var squares = this;
            return AsciiBoard.Draw(square => squares[square] ? "1".PadRight(4) : ".".PadRight(5));
        }
    }

    /// <summary>
    /// Returns the names of the squares. The default text of a record would be endless, because it includes the flipped
    /// sets.
    /// </summary>
    public override string ToString()
    {
        var names = new StringBuilder();
        foreach (var square in this)
            names.Append(names.Length > 0 ? " " : "").Append(square.Name);
        return names.ToString();
    }

    public static ChessBitBoard operator |(ChessBitBoard a, ChessBitBoard b) => new(a.RawValue | b.RawValue);

    public static ChessBitBoard operator &(ChessBitBoard a, ChessBitBoard b) => new(a.RawValue & b.RawValue);

    public static ChessBitBoard operator ^(ChessBitBoard a, ChessBitBoard b) => new(a.RawValue ^ b.RawValue);

    public static ChessBitBoard operator ~(ChessBitBoard a) => new(~a.RawValue);

    public Enumerator GetEnumerator() => new(RawValue);

    public struct Enumerator(ulong rest)
    {
        private ulong _remaining = rest;

        public ChessSquare Current { get; private set; }

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public bool MoveNext()
        {
            if (_remaining == 0)
                return false;
            Current = (ChessSquare)BitOperations.TrailingZeroCount(_remaining);
            _remaining &= _remaining - 1;
            return true;
        }
    }
}
