using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>What the service and the screens want to know of the app.</summary>
public sealed class AppInfoProvider(TournamentsSettings settings, TournamentsInitializationData data, TournamentsServerLink link)
{
    private const int DefaultHours = 6;

    public string AppId { get; } = data.AppController.Eaid;
    public string AppVersion { get; } = World.Current.Options.AppVersion;
    public IReadOnlyList<string> ActualGroups => data.AbController.ActualGroups;

    /// <summary>Goes into the digest of each request.</summary>
    public string Secret => link.Secret;
    public string DefaultBundleDataName => settings.DefaultBundleDataName;
    public bool UseSwipeForLeaderboards => settings.UseSwipeForLeaderboards;

    /// <summary>So long after a tournament the player may still be told that he has won nothing.</summary>
    public int NextTimePopUpSkipInSeconds => 2 * 24 * 3600;

    /// <summary>When the service doesn't say when it wants to be asked again.</summary>
    public int NextUpdateDefaultValueInHours => data.ConfigController.IsConfigLoaded() ? data.ConfigController.GetConfigValue("tournaments_next_update_h", DefaultHours) : DefaultHours;
}
