using System.Diagnostics.CodeAnalysis;

namespace KivoChess.Formats;

/// <summary>Converts objects of one class to the game's binary format for files and web messages, and back.</summary>
public abstract class RecordContainer
{
    public abstract Type RecordType { get; }

    public abstract byte[] SerializeContainer(object item);

    /// <summary>
    /// Reads an object. If the bytes are damaged or contain another class, reports the exception to the crash service
    /// and returns false.
    /// </summary>
    public abstract bool TryDeserialize(
        byte[] bytes,
        [NotNullWhen(true)] out object? item,
        [NotNullWhen(false)] out Exception? exception
    );
}

/// <summary>
/// Converts objects to the game's binary format for files and web messages, and back. The data starts with a
/// description of all classes, so that other versions of the game can read it. Generated code creates an instance for
/// every class with a <see cref="KivoSerializerContainerAttribute"/>.
/// </summary>
public sealed class RecordContainer<T>(
    string name,
    ushort containerId,
    ushort containerVersion,
    byte classId,
    byte[] description,
    AddSizeDelegate<T> addSize,
    SerializeDelegate<T> write,
    DeserializeDelegate<T?> read
) : RecordContainer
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
            containerId,
            containerVersion,
            descriptionPointer,
            (ushort)description.Length,
            (uint)contentPointer,
            (uint)contentLength
        );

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
            throw new NotSupportedException(
                $"[Serializer] Required version not equal to supported. required {version}"
            );

        var header = SerializationHeader.Deserialize(bytes, ref offset);
        var stored = SerializationDescription.Deserialize(bytes, ref offset, header.DescriptionLength);
        byte marker = KivoSerializer.DeserializeByte(bytes, ref offset);
        if (marker != classId)
            throw new InvalidDataException($"{name}. DeserializeContent. wrong marker. has: {marker}, wait: {classId}");
        return read(bytes, ref offset, stored)
            ?? throw new InvalidDataException($"{name}. DeserializeContent. class {classId} is not described");
    }

    /// <summary>
    /// Converts an object to bytes. If this fails, reports the exception to the crash service and returns false.
    /// </summary>
    public bool SerializeContainerSafe(
        T? item,
        [NotNullWhen(true)] out byte[]? bytes,
        [NotNullWhen(false)] out Exception? exception
    )
    {
        (bytes, exception) = TryRun(() => SerializeContainer(item));
        return exception is null;
    }

    public bool DeserializeContainerSafe(
        byte[] bytes,
        [NotNullWhen(true)] out T? item,
        [NotNullWhen(false)] out Exception? exception
    )
    {
        (item, exception) = TryRun(() => DeserializeContainer(bytes));
        return exception is null;
    }

    public override bool TryDeserialize(
        byte[] bytes,
        [NotNullWhen(true)] out object? item,
        [NotNullWhen(false)] out Exception? exception
    )
    {
        (item, exception) = TryRun(() => DeserializeContainer(bytes));
        return exception is null;
    }

    private static (TResult?, Exception?) TryRun<TResult>(Func<TResult> work)
        where TResult : class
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
