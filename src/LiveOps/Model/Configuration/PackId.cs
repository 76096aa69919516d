using System.Globalization;

namespace KivoChess.LiveOps;

/// <summary>Content of a pack. The names are part of the file names.</summary>
public enum LiveOpsResourceType
{
    ResourcePack = 0,
    LevelsPack = 1,
    Localization = 2,
    Banner = 3,
}

/// <summary>Identifies a pack. Packs of different types may have the same number.</summary>
public readonly record struct PackId(LiveOpsResourceType Type, int Id)
{
    public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Type}/{Id}");
}
