using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Address, time limit and retry delays of every module's web service.</summary>
public sealed class ServerSettingsScrObj(params IEnumerable<BaseServerLink> links)
{
    private readonly List<BaseServerLink> _links = [.. links];

    /// <summary>Returns the settings of a module's web service, or null if it has none.</summary>
    public BaseServerLink? GetLinkObject(string moduleName) => _links.Find(link => link.ModuleName == moduleName);

    public string? GetLink(string moduleName) => GetLinkObject(moduleName)?.GetLink();

    /// <summary>Returns the time limit of a module's web service, or -1 if it has none.</summary>
    public int GetTimeout(string moduleName) => GetLinkObject(moduleName)?.GetTimeout() ?? -1;

    public List<int>? GetRequestDelays(string moduleName) => GetLinkObject(moduleName)?.GetRequestDelays();
}

/// <summary>
/// Provides the addresses and time limits of all web services. <see cref="Init"/> sets them when the game starts.
/// </summary>
public static class ServerSettings
{
    private sealed class SharedState
    {
        public ServerSettingsScrObj? Instance;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();
    private static ServerSettingsScrObj Instance =>
        Current.Instance ?? throw new InvalidOperationException("The server settings have not been set yet");

    public static void Init(ServerSettingsScrObj instance) => Current.Instance = instance;

    public static string? GetLink(string moduleName) => Instance.GetLink(moduleName);

    public static int GetTimeout(string moduleName) => Instance.GetTimeout(moduleName);

    public static List<int>? GetRequestDelays(string moduleName) => Instance.GetRequestDelays(moduleName);

    /// <summary>
    /// Returns the settings of a module's web service, or null if it has none. Throws if they have another type,
    /// because this is a mistake in the code.
    /// </summary>
    public static T? GetLinkObject<T>(string moduleName)
        where T : BaseServerLink => (T?)Instance.GetLinkObject(moduleName);
}
