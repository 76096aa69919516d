namespace KivoChess.Formats;

/// <summary>Marks a record class; the record generator writes its reader and writer. Ids 1 to 199, unique within one container.</summary>
[AttributeUsage(AttributeTargets.Class)]
public class KivoSerializerClassAttribute(int classId) : Attribute
{
    public int ClassId { get; } = classId;
}

/// <summary>Marks a record that is stored or sent on its own, as the root of a container.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KivoSerializerContainerAttribute(int containerId, int classId, int containerVersion) : KivoSerializerClassAttribute(classId)
{
    public int ContainerId { get; } = containerId;
    public int ContainerVersion { get; } = containerVersion;
}

/// <summary>Marks a stored member. Files keep the index for ever: never give it to another member or change the member's type.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KivoSerializerFieldAttribute(int index) : Attribute
{
    public int FieldIndex { get; } = index;
}
