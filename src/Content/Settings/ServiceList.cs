using System.Text;
using KivoChess.Engine;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace KivoChess.Content;

/// <summary>
/// List of the game's web services from data/services.json, with their paths and time limits. The host is not in the
/// file, because the service that comes with the game uses another port each time. It is set when the game starts.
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

    /// <summary>
    /// Address such as "http://127.0.0.1:5080", without a slash at the end. Empty if there is no service, so that no
    /// requests are sent.
    /// </summary>
    public static string Host
    {
        get => World.Current.Shared<SharedState>().Host;
        set => World.Current.Shared<SharedState>().Host = value.TrimEnd('/');
    }

    public static ServiceList Read() =>
        new(JObject.Parse(Encoding.UTF8.GetString(World.Current.Assets.Load<byte[]>(DataFile))));

    /// <summary>Returns the full address of a service, or an empty text if there is no host.</summary>
    public string AddressOf(string service) => Host.Length > 0 ? Host + Value<string>(service, "path") : "";

    /// <summary>
    /// Returns a value of a service from the file, or the default of the type if the value is missing.
    /// </summary>
    public T? Value<T>(string service, string name) =>
        _services[service]?[name] is { } value ? value.ToObject<T>() : default;

    /// <summary>
    /// Fills the settings of a module's web service with the values from the file. Each is assigned to the member whose
    /// <see cref="JsonPropertyAttribute"/> has its name.
    /// </summary>
    public T Fill<T>(T link)
        where T : ServiceLink
    {
        JsonConvert.PopulateObject(_services[link.ModuleName]?.ToString() ?? "{}", link);
        link.SetLink(AddressOf(link.ModuleName));
        return link;
    }
}
