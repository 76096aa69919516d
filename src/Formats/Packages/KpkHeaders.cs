namespace KivoChess.Formats;

public enum KPKDataType : byte
{
    Uncompressed = 1,

    /// <summary>Each resource is a separate gzip stream.</summary>
    Compressed = 2,
}

/// <summary>Header of a package, in its first 13 bytes. All headers are little-endian and without gaps.</summary>
public readonly record struct KPKFileHeader(KPKDataType DataType, uint CategoriesCount, uint ResourcesCount)
{
    public const int Size = 13;
    private const ushort KpkResourceDefinition = 2020;
    private const ushort KpkFormatVersion = 1000;

    /// <summary>Reads the header. Returns null if the file is not a package or has another version.</summary>
    public static KPKFileHeader? Read(BinaryReader reader) =>
        reader.ReadUInt16() == KpkResourceDefinition && reader.ReadUInt16() == KpkFormatVersion
            ? new KPKFileHeader((KPKDataType)reader.ReadByte(), reader.ReadUInt32(), reader.ReadUInt32())
            : null;

    public void Write(BinaryWriter writer)
    {
        writer.Write(KpkResourceDefinition);
        writer.Write(KpkFormatVersion);
        writer.Write((byte)DataType);
        writer.Write(CategoriesCount);
        writer.Write(ResourcesCount);
    }
}

/// <summary>Hash of a source folder's name, and the number of its files.</summary>
public readonly record struct KPKCategoryHeader(uint HashName, ushort Count)
{
    public const int Size = 6;

    public static KPKCategoryHeader Read(BinaryReader reader) => new(reader.ReadUInt32(), reader.ReadUInt16());

    public void Write(BinaryWriter writer)
    {
        writer.Write(HashName);
        writer.Write(Count);
    }
}

/// <summary>Start of a resource in the data area, and its uncompressed size.</summary>
public readonly record struct KPKResourceHeader(uint HashName, uint Offset, uint Length)
{
    public const int Size = 12;

    public static KPKResourceHeader Read(BinaryReader reader) =>
        new(reader.ReadUInt32(), reader.ReadUInt32(), reader.ReadUInt32());

    public void Write(BinaryWriter writer)
    {
        writer.Write(HashName);
        writer.Write(Offset);
        writer.Write(Length);
    }
}
