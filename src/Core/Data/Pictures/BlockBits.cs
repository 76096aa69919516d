using System.Buffers.Binary;

namespace KivoChess.Core;

/// <summary>Reads the 128 bits of a packed block from the lowest one up.</summary>
internal struct BlockBits(UInt128 bits, int position = 0)
{
    public BlockBits(ReadOnlySpan<byte> block)
        : this(BinaryPrimitives.ReadUInt128LittleEndian(block))
    {
    }

    public int Position { get; private set; } = position;

    public int Next(int count)
    {
        int value = At(Position, count);
        Position += count;
        return value;
    }

    /// <summary>Past the end there are zeros.</summary>
    public readonly int At(int position, int count) => position >= 128 ? 0 : (int)(uint)(bits >> position) & ((1 << count) - 1);
}
