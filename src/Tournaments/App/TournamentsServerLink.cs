using KivoChess.Content;
using Newtonsoft.Json;

namespace KivoChess.Tournaments;

/// <summary>Address of the tournament service. It has no retry delays, because the service sets them.</summary>
public sealed class TournamentsServerLink : ServiceLink
{
    public const string Module = "Tournaments";

    /// <summary>Secret that game and service share.</summary>
    [JsonProperty("secret")]
    public string Secret { get; private set; } = "";

    public override string ModuleName => Module;

    public override List<int>? GetRequestDelays() => null;
}
