using Newtonsoft.Json;

namespace KivoChess.Formats;

/// <summary>
/// Manifest of a package. It lists the names of the resources, because the package itself stores only their hashes. It
/// is saved beside the source files and in the package.
/// </summary>
public sealed class KpkContentData
{
    public const string FileName = "kpk_content.json";
    public const string ResourceName = "kpk_content";

    [JsonProperty("package_name")]
    public string PackageName = "";

    [JsonProperty("compress")]
    public bool Compress;

    [JsonProperty("categories")]
    public List<KpkContentCategory> Categories = [];

    [JsonProperty("resources")]
    public List<KpkContentResource> Resources = [];
}

/// <summary>A source folder with its relative path and its number of files.</summary>
public sealed class KpkContentCategory
{
    [JsonProperty("category")]
    public string Category = "";

    [JsonProperty("count")]
    public int Count;
}

/// <summary>A source file with its name in the game and its path, which begins with a slash.</summary>
public sealed class KpkContentResource
{
    [JsonProperty("name")]
    public string Name = "";

    [JsonProperty("path")]
    public string Path = "";
}
