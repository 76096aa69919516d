namespace KivoChess.Formats;

/// <summary>Keeps the resource headers as they come: least memory, for packages from which little is read.</summary>
public class SimpleKpkPackageParser(Action<Exception>? onProblem = null) : KpkPackageParserBase(onProblem)
{
    private List<KPKResourceHeader> _kpkResourceHeaders = [];

    protected override KPKResourceHeader? GetResourceHeader(uint hashName)
    {
        int place = _kpkResourceHeaders.FindIndex(header => header.HashName == hashName);
        return place < 0 ? null : _kpkResourceHeaders[place];
    }

    protected override void HandleResources(IEnumerable<KPKResourceHeader> headers) => _kpkResourceHeaders = [.. headers];
}

public sealed class CategorizedSimpleKpkPackageParser(Action<Exception>? onProblem = null) : SimpleKpkPackageParser(onProblem)
{
    private List<KPKCategoryHeader> _kpkCategoryHeaders = [];

    /// <summary>-1 for a category that the package does not have.</summary>
    public int CategoryCount(uint hashName)
    {
        int place = _kpkCategoryHeaders.FindIndex(header => header.HashName == hashName);
        return place < 0 ? -1 : _kpkCategoryHeaders[place].Count;
    }

    protected override void HandleCategories(IEnumerable<KPKCategoryHeader> headers) => _kpkCategoryHeaders = [.. headers];
}
