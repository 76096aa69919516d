namespace KivoChess.Core;

/// <summary>Marks a text as the path of an asset of the given type.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetPathAttribute(Type targetType) : Attribute
{
    public Type TargetType { get; } = targetType;
}
