namespace KivoChess.Core;

/// <summary>How the device's status bar is written: the system's choice, or for light or dark surroundings.</summary>
public enum StatusBarStyle { Default = 0, Light = 1, Dark = 2 }

public interface IStorageInfoProvider
{
    /// <summary>In bytes.</summary>
    ulong GetAvailableSpace();
}

/// <summary>Marks a text that holds the path of an asset of this type.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AssetPathAttribute(Type targetType) : Attribute
{
    public Type TargetType { get; } = targetType;
}
