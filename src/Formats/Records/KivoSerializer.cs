using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Text;

namespace KivoChess.Formats;

public delegate void SerializeDelegate<in T>(byte[] bytes, ref int offset, T item);

public delegate T DeserializeDelegate<out T>(byte[] bytes, ref int offset, SerializationDescription description);

public delegate void AddSizeDelegate<in T>(ref int size, T item);

/// <summary>
/// Reads and writes values in the game's binary format: little-endian, without gaps, with a 16-bit count before each
/// text and collection. Called by generated code.
/// </summary>
public static partial class KivoSerializer
{
    /// <summary>
    /// Receives the message and stack trace of an exception caused by a damaged record. Set by the crash reporter at
    /// the start.
    /// </summary>
    public static Action<string, string>? ExceptionReporter { get; set; }

    public static void Serialize(byte[] bytes, ref int offset, bool value) =>
        Serialize(bytes, ref offset, value ? (byte)1 : (byte)0);

    public static void Serialize(byte[] bytes, ref int offset, byte value) => bytes[offset++] = value;

    public static void Serialize(byte[] bytes, ref int offset, short value) =>
        Serialize(bytes, ref offset, (ushort)value);

    public static void Serialize(byte[] bytes, ref int offset, ushort value)
    {
        BinaryPrimitives.WriteUInt16LittleEndian(bytes.AsSpan(offset), value);
        offset += sizeof(ushort);
    }

    public static void Serialize(byte[] bytes, ref int offset, int value) => Serialize(bytes, ref offset, (uint)value);

    public static void Serialize(byte[] bytes, ref int offset, uint value)
    {
        BinaryPrimitives.WriteUInt32LittleEndian(bytes.AsSpan(offset), value);
        offset += sizeof(uint);
    }

    public static void Serialize(byte[] bytes, ref int offset, long value) =>
        Serialize(bytes, ref offset, (ulong)value);

    public static void Serialize(byte[] bytes, ref int offset, ulong value)
    {
        BinaryPrimitives.WriteUInt64LittleEndian(bytes.AsSpan(offset), value);
        offset += sizeof(ulong);
    }

    public static void Serialize(byte[] bytes, ref int offset, string? value)
    {
        int length = Encoding.UTF8.GetBytes(value, bytes.AsSpan(offset + sizeof(ushort)));
        Serialize(bytes, ref offset, ToCount(length));
        offset += length;
    }

    public static void Serialize<T>(byte[] bytes, ref int offset, List<T>? value, SerializeDelegate<T> write) =>
        Serialize(bytes, ref offset, CollectionsMarshal.AsSpan(value), write);

    public static void Serialize<T>(byte[] bytes, ref int offset, ReadOnlySpan<T> value, SerializeDelegate<T> write)
    {
        Serialize(bytes, ref offset, ToCount(value.Length));
        foreach (T item in value)
            write(bytes, ref offset, item);
    }

    public static void Serialize<TKey, TValue>(
        byte[] bytes,
        ref int offset,
        Dictionary<TKey, TValue>? value,
        SerializeDelegate<TKey> writeKey,
        SerializeDelegate<TValue> writeValue
    )
        where TKey : notnull
    {
        Serialize(bytes, ref offset, ToCount(value?.Count ?? 0));
        if (value is null)
            return;
        foreach ((TKey key, TValue item) in value)
        {
            writeKey(bytes, ref offset, key);
            writeValue(bytes, ref offset, item);
        }
    }

    public static void GetSize(ref int size, string? value) =>
        size += sizeof(ushort) + ToCount(value is null ? 0 : Encoding.UTF8.GetByteCount(value));

    /// <summary>
    /// Adds the size of a collection whose elements all have the same size. For a dictionary, this is the size of key
    /// and value together.
    /// </summary>
    public static void GetSize<T>(ref int size, IReadOnlyCollection<T>? value, int itemSize) =>
        size += sizeof(ushort) + ToCount(value?.Count ?? 0) * itemSize;

    public static void GetSize<T>(ref int size, List<T>? value, AddSizeDelegate<T> addSize) =>
        GetSize(ref size, CollectionsMarshal.AsSpan(value), addSize);

    public static void GetSize<T>(ref int size, ReadOnlySpan<T> value, AddSizeDelegate<T> addSize)
    {
        size += sizeof(ushort);
        ToCount(value.Length);
        foreach (T item in value)
            addSize(ref size, item);
    }

    public static void GetSize<TKey, TValue>(
        ref int size,
        Dictionary<TKey, TValue>? value,
        AddSizeDelegate<TKey> addKeySize,
        AddSizeDelegate<TValue> addValueSize
    )
        where TKey : notnull
    {
        size += sizeof(ushort);
        if (value is null)
            return;
        ToCount(value.Count);
        foreach ((TKey key, TValue item) in value)
        {
            addKeySize(ref size, key);
            addValueSize(ref size, item);
        }
    }

    /// <summary>
    /// Returns the record. If it is null, reports this and returns a new one, so that valid data can be written.
    /// </summary>
    public static T CheckNullLogic<T>(T? item)
        where T : class, new()
    {
        if (item is not null)
            return item;
        LogNullRef(typeof(T));
        return new T();
    }

    public static void LogNullRef(Type type) =>
        ExceptionReporter?.Invoke($"[KivoSerializer] NullRef type: \"{type.Name}\"", Environment.StackTrace);

    public static void LogException(Exception exception) =>
        ExceptionReporter?.Invoke(exception.Message, exception.StackTrace ?? "");

    // Throws if the count does not fit into 16 bits, because a truncated count would make the file unreadable.
    private static ushort ToCount(int count) =>
        count <= ushort.MaxValue
            ? (ushort)count
            : throw new InvalidDataException(
                $"A text or collection in a record can have at most {ushort.MaxValue} bytes or elements, not {count}."
            );
}
