namespace KivoChess.Formats;

/// <summary>
/// Marks a class that generated code can read and write. Its id, from 1 to 199, must be unique among all classes in the
/// same file or message.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public class KivoSerializerClassAttribute(int classId) : Attribute
{
    public int ClassId { get; } = classId;
}

/// <summary>Marks a class whose objects are saved or sent on their own, not only inside other objects.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class KivoSerializerContainerAttribute(int containerId, int classId, int containerVersion)
    : KivoSerializerClassAttribute(classId)
{
    public int ContainerId { get; } = containerId;
    public int ContainerVersion { get; } = containerVersion;
}

/// <summary>
/// Marks a saved member. Existing files contain its index, so never reuse an index for another member, and never change
/// the member's type.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class KivoSerializerFieldAttribute(int index) : Attribute
{
    public int FieldIndex { get; } = index;
}
