namespace KivoChess.Formats;

public enum KPKDataType : byte
{
    Uncompressed = 1,
    /// <summary>Every resource is a gzip stream of its own.</summary>
    Compressed = 2,
}

/// <summary>The first 13 bytes of a package. Everything is little-endian and without gaps.</summary>
public readonly record struct KPKFileHeader(KPKDataType DataType, uint CategoriesCount, uint ResourcesCount)
{
    public const int Size = 13;
    private const ushort KpkResourceDefinition = 2020;
    private const ushort KpkFormatVersion = 1000;

    /// <summary>Null when this is no package, or one of another version.</summary>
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

/// <summary>A folder of the package's source, by the hash of its name, and how many files it had.</summary>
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

/// <summary>Where a resource begins in the data area, and its size when unpacked.</summary>
public readonly record struct KPKResourceHeader(uint HashName, uint Offset, uint Length)
{
    public const int Size = 12;

    public static KPKResourceHeader Read(BinaryReader reader) => new(reader.ReadUInt32(), reader.ReadUInt32(), reader.ReadUInt32());

    public void Write(BinaryWriter writer)
    {
        writer.Write(HashName);
        writer.Write(Offset);
        writer.Write(Length);
    }
}
