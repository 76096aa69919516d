using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

/// <summary>Reads and writes one type of container. Serializers can choose it by <see cref="RecordType"/>.</summary>
public abstract class RecordContainer
{
    public abstract Type RecordType { get; }

    public abstract byte[] SerializeContainer(object item);

    /// <summary>Returns false and the exception if the bytes are damaged or contain another type. The exception has already been reported.</summary>
    public abstract bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out object? item, [NotNullWhen(false)] out Exception? exception);
}

/// <summary>
/// Reads and writes a root record as a file or web body: format version, header, description of all classes, marker and content. The record generator
/// creates one for every class with a <see cref="KivoSerializerContainerAttribute"/>.
/// </summary>
public sealed class RecordContainer<T>(
    string name, ushort containerId, ushort containerVersion, byte classId, byte[] description,
    GetSizeDelegate<T> addSize, SerializeDelegate<T> write, DeserializeDelegate<T?> read) : RecordContainer
    where T : class, new()
{
    private const byte FormatVersion = 1;

    public override Type RecordType => typeof(T);

    public override byte[] SerializeContainer(object item) => SerializeContainer((T)item);

    public byte[] SerializeContainer(T? item)
    {
        T record = KivoSerializer.CheckNullLogic(item);
        int contentLength = 0;
        addSize(ref contentLength, record);

        const int descriptionPointer = 1 + SerializationHeader.Size;
        int contentPointer = descriptionPointer + description.Length;
        var header = new SerializationHeader(
            containerId, containerVersion, descriptionPointer, (ushort)description.Length, (uint)contentPointer, (uint)contentLength);

        byte[] bytes = new byte[contentPointer + 1 + contentLength];
        int offset = 0;
        KivoSerializer.Serialize(bytes, ref offset, FormatVersion);
        header.Serialize(bytes, ref offset);
        description.CopyTo(bytes, offset);
        offset = contentPointer;
        KivoSerializer.Serialize(bytes, ref offset, classId);
        write(bytes, ref offset, record);
        return bytes;
    }

    public T DeserializeContainer(byte[] bytes)
    {
        int offset = 0;
        byte version = KivoSerializer.DeserializeByte(bytes, ref offset);
        if (version != FormatVersion)
            throw new NotSupportedException($"[Serializer] Required version not equal to supported. required {version}");

        var header = SerializationHeader.Deserialize(bytes, ref offset);
        var stored = SerializationDescription.Deserialize(bytes, ref offset, header.DescriptionLength);
        byte marker = KivoSerializer.DeserializeByte(bytes, ref offset);
        if (marker != classId)
            throw new InvalidDataException($"{name}. DeserializeContent. wrong marker. has: {marker}, wait: {classId}");
        return read(bytes, ref offset, stored)
            ?? throw new InvalidDataException($"{name}. DeserializeContent. class {classId} is not described");
    }

    /// <summary>Returns false and the exception if the record cannot be serialized. The exception has already been reported.</summary>
    public bool SerializeContainerSafe(T? item, [NotNullWhen(true)] out byte[]? bytes, [NotNullWhen(false)] out Exception? exception)
    {
        (bytes, exception) = TryRun(() => SerializeContainer(item));
        return exception is null;
    }

    /// <inheritdoc cref="RecordContainer.TryDeserialize"/>
    public bool DeserializeContainerSafe(byte[] bytes, [NotNullWhen(true)] out T? item, [NotNullWhen(false)] out Exception? exception)
    {
        (item, exception) = TryRun(() => DeserializeContainer(bytes));
        return exception is null;
    }

    public override bool TryDeserialize(byte[] bytes, [NotNullWhen(true)] out object? item, [NotNullWhen(false)] out Exception? exception)
    {
        (item, exception) = TryRun(() => DeserializeContainer(bytes));
        return exception is null;
    }

    private static (TResult?, Exception?) TryRun<TResult>(Func<TResult> work) where TResult : class
    {
        try
        {
            return (work(), null);
        }
        catch (Exception exception)
        {
            KivoSerializer.LogException(exception);
            return (null, exception);
        }
    }
}
