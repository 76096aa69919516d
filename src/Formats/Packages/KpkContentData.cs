using Newtonsoft.Json;

namespace KivoChess.Formats;

/// <summary>A package's manifest, which lies beside its sources and inside it: the names that the package itself keeps only as hashes.</summary>
public sealed class KpkContentData
{
    public const string FileName = "kpk_content.json";
    public const string ResourceName = "kpk_content";

    [JsonProperty("package_name")] public string PackageName = "";
    [JsonProperty("compress")] public bool Compress;
    [JsonProperty("categories")] public List<KpkContentCategory> Categories = [];
    [JsonProperty("resources")] public List<KpkContentResource> Resources = [];
}

/// <summary>One folder of the sources, by its path within them, and its number of files.</summary>
public sealed class KpkContentCategory
{
    [JsonProperty("category")] public string Category = "";
    [JsonProperty("count")] public int Count;
}

/// <summary>One file: the name that the game asks for, and its path with a slash in front.</summary>
public sealed class KpkContentResource
{
    [JsonProperty("name")] public string Name = "";
    [JsonProperty("path")] public string Path = "";
}
