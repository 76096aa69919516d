using KivoChess.Formats;

namespace KivoChess.Content;

/// <summary>List of complete bundles in the cache, by their path on the mirrors.</summary>
[KivoSerializerContainer(1, classId: 1, containerVersion: 1)]
public sealed class KCDSCachedContentData
{
    [KivoSerializerField(1)]
    public string[] CachedData = [];
}
