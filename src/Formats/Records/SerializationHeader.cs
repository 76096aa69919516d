/*
 * Holds the block of fixed size between the format version and the class descriptions of a record.
 * `RecordContainer` fills it when writing, and when reading takes from it where the descriptions
 * end.
 */
namespace KivoChess.Formats;

/// <summary>
/// Header of saved data, after the format version. The game reads only <see cref="DescriptionLength"/>. The other
/// values are for people and tools.
/// </summary>
public sealed record SerializationHeader(
    ushort PayloadType,
    ushort PayloadVersion,
    uint DescriptionPointer,
    ushort DescriptionLength,
    uint ContentPointer,
    uint ContentLength
)
{
    /// <summary>
    /// Sum of the six values: 2 + 2 + 4 + 2 + 4 + 4. The container adds 1 for the version byte, so
    /// descriptions start at 19.
    /// </summary>
    public const int Size = 18;

    public void Serialize(byte[] bytes, ref int offset)
    {
        KivoSerializer.Serialize(bytes, ref offset, PayloadType);
        KivoSerializer.Serialize(bytes, ref offset, PayloadVersion);
        KivoSerializer.Serialize(bytes, ref offset, DescriptionPointer);
        KivoSerializer.Serialize(bytes, ref offset, DescriptionLength);
        KivoSerializer.Serialize(bytes, ref offset, ContentPointer);
        KivoSerializer.Serialize(bytes, ref offset, ContentLength);
    }

    /// <summary>
    /// Arguments are evaluated from left to right, so their order must match the writes in
    /// `Serialize`.
    /// </summary>
    public static SerializationHeader Deserialize(byte[] bytes, ref int offset) =>
        new(
            KivoSerializer.DeserializeUShort(bytes, ref offset),
            KivoSerializer.DeserializeUShort(bytes, ref offset),
            KivoSerializer.DeserializeUInt(bytes, ref offset),
            KivoSerializer.DeserializeUShort(bytes, ref offset),
            KivoSerializer.DeserializeUInt(bytes, ref offset),
            KivoSerializer.DeserializeUInt(bytes, ref offset)
        );
}
