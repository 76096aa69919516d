namespace KivoChess.Formats;

/// <summary>
/// Reads packages with as little memory as possible. Each search goes through all headers, so it suits packages from
/// which little is read.
/// </summary>
public class SimpleKpkPackageParser(Action<Exception>? onProblem = null) : KpkPackageParserBase(onProblem)
{
    private List<KPKResourceHeader> _kpkResourceHeaders = [];

    protected override KPKResourceHeader? GetResourceHeader(uint hashName)
    {
        int place = _kpkResourceHeaders.FindIndex(header => header.HashName == hashName);
        return place < 0 ? null : _kpkResourceHeaders[place];
    }

    protected override void HandleResources(IEnumerable<KPKResourceHeader> headers) =>
        _kpkResourceHeaders = [.. headers];
}

public sealed class CategorizedSimpleKpkPackageParser(Action<Exception>? onProblem = null)
    : SimpleKpkPackageParser(onProblem)
{
    private List<KPKCategoryHeader> _kpkCategoryHeaders = [];

    /// <summary>Returns the number of resources in a category, or -1 if the package does not have it.</summary>
    public int CategoryCount(uint hashName)
    {
        int place = _kpkCategoryHeaders.FindIndex(header => header.HashName == hashName);
        return place < 0 ? -1 : _kpkCategoryHeaders[place].Count;
    }

    protected override void HandleCategories(IEnumerable<KPKCategoryHeader> headers) =>
        _kpkCategoryHeaders = [.. headers];
}
