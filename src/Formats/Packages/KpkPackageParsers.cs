namespace KivoChess.Formats;

/// <summary>Finds resources in a dictionary, which is fast even in large packages.</summary>
public class QuickKpkPackageParser(Action<Exception>? onProblem = null) : KpkPackageParserBase(onProblem)
{
    private OrderedDictionary<uint, KPKResourceHeader> _kpkResourceHeaders = [];

    /// <summary>Hashes of all resources, in the order of the file.</summary>
    protected IEnumerable<uint> ResourceHashes => _kpkResourceHeaders.Keys;

    protected override KPKResourceHeader? GetResourceHeader(uint hashName) =>
        _kpkResourceHeaders.TryGetValue(hashName, out var header) ? header : null;

    protected override void HandleResources(IEnumerable<KPKResourceHeader> headers)
    {
        _kpkResourceHeaders = [];
        foreach (var header in headers)
            _kpkResourceHeaders.TryAdd(header.HashName, header);
    }
}

public class CategorizedQuickKpkPackageParser(Action<Exception>? onProblem = null) : QuickKpkPackageParser(onProblem)
{
    private Dictionary<uint, KPKCategoryHeader> _kpkCategoryHeaders = [];

    /// <summary>Returns the number of files in a category, or -1 if there is no such category.</summary>
    public int CategoryCount(uint hashName) =>
        _kpkCategoryHeaders.TryGetValue(hashName, out var header) ? header.Count : -1;

    protected override void HandleCategories(IEnumerable<KPKCategoryHeader> headers)
    {
        _kpkCategoryHeaders = [];
        foreach (var header in headers)
            _kpkCategoryHeaders.TryAdd(header.HashName, header);
    }
}
