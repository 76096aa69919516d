using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>Which bundles are whole and may be used, by their path below the mirrors.</summary>
[KivoSerializerContainer(1, classId: 1, containerVersion: 1)]
public sealed class KCDSCachedContentData
{
    [KivoSerializerField(1)] public string[] CachedData = [];
}
