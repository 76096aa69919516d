namespace KivoChess.Core;

/// <summary>Marks a text that holds the path of an asset of this type.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetPathAttribute(Type targetType) : Attribute
{
    public Type TargetType { get; } = targetType;
}
