using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>Reads numbers from the 128 bits of a compressed block, starting with the lowest bit.</summary>
internal struct BlockBits(UInt128 bits, int position = 0)
{
    public BlockBits(ReadOnlySpan<byte> block)
        : this(BinaryPrimitives.ReadUInt128LittleEndian(block)) { }

    public int Position { get; private set; } = position;

    public int Next(int count)
    {
        int value = At(Position, count);
        Position += count;
        return value;
    }

    /// <summary>Returns the bits at a position as a number. Bits after the end of the block are 0.</summary>
    public readonly int At(int position, int count) =>
        position >= 128 ? 0 : (int)(uint)(bits >> position) & ((1 << count) - 1);
}
