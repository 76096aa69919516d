using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>The links of all modules.</summary>
public sealed class ServerSettingsScrObj(params IEnumerable<BaseServerLink> links)
{
    private readonly List<BaseServerLink> _links = [.. links];

    /// <summary>The first of that very name, or null.</summary>
    public BaseServerLink? GetLinkObject(string moduleName) => _links.Find(link => link.ModuleName == moduleName);

    public string? GetLink(string moduleName) => GetLinkObject(moduleName)?.GetLink();

    /// <summary>-1 for a module without a link.</summary>
    public int GetTimeout(string moduleName) => GetLinkObject(moduleName)?.GetTimeout() ?? -1;

    public List<int>? GetRequestDelays(string moduleName) => GetLinkObject(moduleName)?.GetRequestDelays();
}

/// <summary>Where a module finds its link. The project context sets it before any module asks.</summary>
public static class ServerSettings
{
    private sealed class SharedState
    {
        public ServerSettingsScrObj? Instance;
    }

    private static SharedState Current => World.Current.Shared<SharedState>();
    private static ServerSettingsScrObj Instance => Current.Instance ?? throw new InvalidOperationException("The server settings have not been set yet");

    public static void Init(ServerSettingsScrObj instance) => Current.Instance = instance;

    public static string? GetLink(string moduleName) => Instance.GetLink(moduleName);
    public static int GetTimeout(string moduleName) => Instance.GetTimeout(moduleName);
    public static List<int>? GetRequestDelays(string moduleName) => Instance.GetRequestDelays(moduleName);

    /// <summary>Null if there is none of that name. One of another type is a mistake in the code, and throws.</summary>
    public static T? GetLinkObject<T>(string moduleName) where T : BaseServerLink => (T?)Instance.GetLinkObject(moduleName);
}
