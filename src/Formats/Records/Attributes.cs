namespace KivoChess.Formats;

/// <summary>Marks a record class, for which the record generator writes a reader and a writer. Its id is 1 to 199 and unique within a container.</summary>
[AttributeUsage(AttributeTargets.Class)]
public class KivoSerializerClassAttribute(int classId) : Attribute
{
    public int ClassId { get; } = classId;
}

/// <summary>Marks a record that is saved or sent on its own, as the root of a container.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KivoSerializerContainerAttribute(int containerId, int classId, int containerVersion) : KivoSerializerClassAttribute(classId)
{
    public int ContainerId { get; } = containerId;
    public int ContainerVersion { get; } = containerVersion;
}

/// <summary>
/// Marks a saved member. Existing files contain its index, so never reuse an index for another member, and never change the member's type.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KivoSerializerFieldAttribute(int index) : Attribute
{
    public int FieldIndex { get; } = index;
}
