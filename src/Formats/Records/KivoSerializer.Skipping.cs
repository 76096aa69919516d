/*
 * Moves the offset past a saved value without building it, guided only by the types in the saved
 * description. `SkipData` chooses the case, and the two helpers call it again for elements and
 * fields. They enter and leave the description around nested values, which limits depth and work
 * on damaged data.
 */
namespace KivoChess.Formats;

// This part skips unknown fields, which a newer version of the game may have written. Their saved type determines their
// length.
public static partial class KivoSerializer
{
    public static void SkipData(
        byte[] bytes,
        ref int offset,
        SerializationDescriptionClassField field,
        SerializationDescription description
    )
    {
        // Collections must be tested first: their ids are also 200 or more, so they would reach
        // the last branch, where their width is 0.
        if (field.IsCollection)
            SkipCollection(bytes, ref offset, field, description);
        else if (!field.IsDefaultTypeField)
            SkipCustomTypeItem(bytes, ref offset, field.Id, description);
        else if (field.Id == TypeIds.String)
            ReadBytes(bytes, ref offset, DeserializeUShort(bytes, ref offset));
        else
            ReadBytes(bytes, ref offset, TypeIds.Width(field.Id));
    }

    private static void SkipCollection(
        byte[] bytes,
        ref int offset,
        SerializationDescriptionClassField field,
        SerializationDescription description
    )
    {
        int count = DeserializeUShort(bytes, ref offset);
        // Elements of fixed width need no loop: three entries with a 4-byte key and a 2-byte value
        // are 18 bytes.
        if (Array.TrueForAll(field.Subfields, part => TypeIds.HasFixedWidth(part.Id)))
        {
            ReadBytes(bytes, ref offset, count * field.Subfields.Sum(part => TypeIds.Width(part.Id)));
            return;
        }
        // Counted before the loop, because elements can be objects without fields, which use up no
        // bytes.
        description.Enter(count * field.Subfields.Length);
        for (int i = 0; i < count; i++)
        {
            foreach (var part in field.Subfields)
                SkipData(bytes, ref offset, part, description);
        }
        description.Leave();
    }

    private static void SkipCustomTypeItem(
        byte[] bytes,
        ref int offset,
        byte classId,
        SerializationDescription description
    )
    {
        // Without a description the length of the object is unknown, so reading cannot continue
        // behind it.
        var stored = description.Enter(classId)
            ?? throw new InvalidDataException(
                $"{nameof(KivoSerializer)}.{nameof(SkipCustomTypeItem)} Try skip unknown type with id: '{classId}'"
            );
        foreach (var field in stored.Fields)
            SkipData(bytes, ref offset, field, description);
        description.Leave();
    }
}
