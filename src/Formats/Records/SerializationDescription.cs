namespace KivoChess.Formats;

/// <summary>
/// Classes and fields of saved data, as they were when the data was written. Also limits how much is read, because
/// manipulated data could describe endlessly nested objects, or objects without fields, which need no bytes.
/// </summary>
public sealed class SerializationDescription
{
    // These limits are far above what real data needs: five levels, and two values for each byte. There can be more
    // values than bytes, because objects and collections count as values too.
    private const int MaxLevel = 32;
    private const int MaxValuesPerByte = 16;
    private const int MaxClasses = 199;

    private long _valuesLeft;
    private int _level;

    private SerializationDescription(int containerLength) => _valuesLeft = (long)containerLength * MaxValuesPerByte;

    public List<SerializationDescriptionClass> Classes { get; } = [];

    public SerializationDescriptionClass? GetClass(byte classId)
    {
        foreach (var described in Classes)
        {
            if (described.Id == classId)
                return described;
        }
        return null;
    }

    /// <summary>
    /// Starts reading an object. Returns null and starts nothing if the saved data does not describe its class.
    /// </summary>
    public SerializationDescriptionClass? Enter(byte classId)
    {
        var described = GetClass(classId);
        if (described is not null)
            Enter(1 + described.Fields.Length);
        return described;
    }

    /// <summary>
    /// Ends the object or collection that was started last. Not needed after an exception, which ends all reading.
    /// </summary>
    public void Leave() => _level--;

    internal void Enter(int values)
    {
        if (++_level > MaxLevel)
            throw new InvalidDataException($"The record nests more than {MaxLevel} levels deep.");
        CountValues(values);
    }

    internal void CountValues(int values)
    {
        if ((_valuesLeft -= values) < 0)
            throw new InvalidDataException("The record describes more values than its bytes can hold.");
    }

    internal static SerializationDescription Deserialize(byte[] bytes, ref int offset, int length)
    {
        var description = new SerializationDescription(bytes.Length);
        for (int end = offset + length; offset < end; )
        {
            if (description.Classes.Count == MaxClasses)
                throw new InvalidDataException($"The record describes more than {MaxClasses} classes.");
            description.Classes.Add(DeserializeClass(bytes, ref offset));
        }
        return description;
    }

    private static SerializationDescriptionClass DeserializeClass(byte[] bytes, ref int offset)
    {
        byte id = KivoSerializer.DeserializeByte(bytes, ref offset);
        var fields = new SerializationDescriptionClassField[KivoSerializer.DeserializeByte(bytes, ref offset)];
        for (int i = 0; i < fields.Length; i++)
        {
            byte index = KivoSerializer.DeserializeByte(bytes, ref offset);
            fields[i] = DeserializeType(bytes, ref offset, index, level: 0);
        }
        return new SerializationDescriptionClass(id, fields);
    }

    private static SerializationDescriptionClassField DeserializeType(
        byte[] bytes,
        ref int offset,
        byte index,
        int level
    )
    {
        if (level > MaxLevel)
            throw new InvalidDataException($"The record describes a collection more than {MaxLevel} levels deep.");
        byte id = KivoSerializer.DeserializeByte(bytes, ref offset);
        SerializationDescriptionClassField[] subfields = id switch
        {
            TypeIds.Array or TypeIds.List => [DeserializeType(bytes, ref offset, index: 0, level + 1)],
            TypeIds.Dictionary =>
            [
                DeserializeType(bytes, ref offset, index: 0, level + 1),
                DeserializeType(bytes, ref offset, index: 0, level + 1),
            ],
            _ => [],
        };
        return new SerializationDescriptionClassField(index, id, subfields);
    }
}

/// <summary>A class: its id, and its fields in the order in which they are written.</summary>
public sealed record SerializationDescriptionClass(byte Id, SerializationDescriptionClassField[] Fields);

/// <summary>
/// A field: its index, its type, and for collections the types of their elements, or of key and value.
/// </summary>
public sealed record SerializationDescriptionClassField(
    byte Index,
    byte Id,
    SerializationDescriptionClassField[] Subfields
)
{
    public bool IsCollection => Subfields.Length > 0;
    public bool IsDefaultTypeField => Id >= TypeIds.Bool;
}
