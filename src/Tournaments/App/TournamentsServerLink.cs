using KivoChess.Content;
using Newtonsoft.Json;

namespace KivoChess.Tournaments;

/// <summary>Where the tournaments' service is. It has no waits between tries: those are the service's to say.</summary>
public sealed class TournamentsServerLink : ServiceLink
{
    public const string Module = "Tournaments";

    /// <summary>What game and service both know.</summary>
    [JsonProperty("secret")] public string Secret { get; private set; } = "";

    public override string ModuleName => Module;
    public override List<int>? GetRequestDelays() => null;
}
