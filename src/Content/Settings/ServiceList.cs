using System.Text;
using KivoChess.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.Content;

/// <summary>
/// The web services that the game asks, out of data/services.json: paths and patience, but no host. The host is said once, by whoever
/// starts the game: the service that the game brings along has another port every time.
/// </summary>
public sealed class ServiceList
{
    private const string DataFile = "data/services.json";

    private sealed class SharedState
    {
        public string Host = "";
    }

    private readonly JObject _services;

    private ServiceList(JObject services) => _services = services;

    /// <summary>Such as "http://127.0.0.1:5080", without a slash at the end. Empty when there is no service: then nobody asks.</summary>
    public static string Host
    {
        get => World.Current.Shared<SharedState>().Host;
        set => World.Current.Shared<SharedState>().Host = value.TrimEnd('/');
    }

    public static ServiceList Read() => new(JObject.Parse(Encoding.UTF8.GetString(World.Current.Assets.Load<byte[]>(DataFile))));

    /// <summary>The full address of a service, for clients without a link; empty when there is no host.</summary>
    public string AddressOf(string service) => Host.Length > 0 ? Host + Value<string>(service, "path") : "";

    /// <summary>Any other value that the file has for a service, or the type's default.</summary>
    public T? Value<T>(string service, string name) => _services[service]?[name] is { } value ? value.ToObject<T>() : default;

    /// <summary>A module's link. What the file says about the module goes into the members of that name, marked with <see cref="JsonPropertyAttribute"/>.</summary>
    public T Fill<T>(T link) where T : ServiceLink
    {
        JsonConvert.PopulateObject(_services[link.ModuleName]?.ToString() ?? "{}", link);
        link.SetLink(AddressOf(link.ModuleName));
        return link;
    }
}
