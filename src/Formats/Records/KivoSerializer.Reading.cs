using System.Buffers.Binary;
using System.Text;

namespace KivoChess.Formats;

// This part reads values. It checks everything, because data from disk or from the network can be damaged.
public static partial class KivoSerializer
{
    public static bool DeserializeBool(byte[] bytes, ref int offset) => DeserializeByte(bytes, ref offset) == 1;

    public static byte DeserializeByte(byte[] bytes, ref int offset) => ReadBytes(bytes, ref offset, sizeof(byte))[0];

    public static short DeserializeShort(byte[] bytes, ref int offset) => (short)DeserializeUShort(bytes, ref offset);

    public static ushort DeserializeUShort(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadUInt16LittleEndian(ReadBytes(bytes, ref offset, sizeof(ushort)));

    public static int DeserializeInt(byte[] bytes, ref int offset) => (int)DeserializeUInt(bytes, ref offset);

    public static uint DeserializeUInt(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadUInt32LittleEndian(ReadBytes(bytes, ref offset, sizeof(uint)));

    public static long DeserializeLong(byte[] bytes, ref int offset) => (long)DeserializeULong(bytes, ref offset);

    public static ulong DeserializeULong(byte[] bytes, ref int offset) =>
        BinaryPrimitives.ReadUInt64LittleEndian(ReadBytes(bytes, ref offset, sizeof(ulong)));

    /// <summary>
    /// Reads a text. Returns null for an empty one, because the format does not distinguish empty from missing texts.
    /// </summary>
    public static string? DeserializeString(byte[] bytes, ref int offset)
    {
        ushort length = DeserializeUShort(bytes, ref offset);
        return length == 0 ? null : Encoding.UTF8.GetString(ReadBytes(bytes, ref offset, length));
    }

    /// <summary>
    /// Reads an array. Returns null if it is empty. Elements are null if the saved data does not describe their class.
    /// </summary>
    public static T[]? DeserializeArray<T>(
        byte[] bytes,
        ref int offset,
        SerializationDescription description,
        DeserializeDelegate<T> read
    )
    {
        int count = DeserializeCount(bytes, ref offset, description);
        if (count == 0)
            return null;
        var items = new T[count];
        for (int i = 0; i < count; i++)
            items[i] = read(bytes, ref offset, description);
        return items;
    }

    public static List<T>? DeserializeList<T>(
        byte[] bytes,
        ref int offset,
        SerializationDescription description,
        DeserializeDelegate<T> read
    )
    {
        int count = DeserializeCount(bytes, ref offset, description);
        if (count == 0)
            return null;
        var items = new List<T>(count);
        for (int i = 0; i < count; i++)
            items.Add(read(bytes, ref offset, description));
        return items;
    }

    public static Dictionary<TKey, TValue>? DeserializeDictionary<TKey, TValue>(
        byte[] bytes,
        ref int offset,
        SerializationDescription description,
        DeserializeDelegate<TKey?> readKey,
        DeserializeDelegate<TValue> readValue
    )
        where TKey : notnull
    {
        int count = DeserializeCount(bytes, ref offset, description);
        if (count == 0)
            return null;
        var items = new Dictionary<TKey, TValue>(count);
        for (int i = 0; i < count; i++)
        {
            // `readKey` returns null for an empty text, which is a valid key.
            TKey key = readKey(bytes, ref offset, description) ?? (TKey)(object)"";
            if (!items.TryAdd(key, readValue(bytes, ref offset, description)))
                throw new InvalidDataException($"The record contains the key '{key}' twice.");
        }
        return items;
    }

    // Checks the number of elements before memory is allocated for them.
    private static int DeserializeCount(byte[] bytes, ref int offset, SerializationDescription description)
    {
        ushort count = DeserializeUShort(bytes, ref offset);
        if (count > bytes.Length - offset)
            throw new InvalidDataException(
                $"The record should have {count} elements, but has only {bytes.Length - offset} bytes left."
            );
        description.CountValues(count);
        return count;
    }

    private static ReadOnlySpan<byte> ReadBytes(byte[] bytes, ref int offset, int count)
    {
        if (count > bytes.Length - offset)
            throw new InvalidDataException(
                $"The record ends too early: {count} bytes are needed at position {offset} of {bytes.Length}."
            );
        var taken = bytes.AsSpan(offset, count);
        offset += count;
        return taken;
    }
}
