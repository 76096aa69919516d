using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Data of the app for the service and the screens.</summary>
public sealed class AppInfoProvider(TournamentsSettings settings, TournamentsInitializationData data, TournamentsServerLink link)
{
    private const int DefaultHours = 6;

    public string AppId { get; } = data.AppController.Eaid;
    public string AppVersion { get; } = World.Current.Options.AppVersion;
    public IReadOnlyList<string> ActualGroups => data.AbController.ActualGroups;

    /// <summary>Part of the hash of each request.</summary>
    public string Secret => link.Secret;
    public string DefaultBundleDataName => settings.DefaultBundleDataName;
    public bool UseSwipeForLeaderboards => settings.UseSwipeForLeaderboards;

    /// <summary>How long after a tournament the player is still told that he has won nothing.</summary>
    public int NextTimePopUpSkipInSeconds => 2 * 24 * 3600;

    /// <summary>Used when the service does not say when it expects the next request.</summary>
    public int NextUpdateDefaultValueInHours => data.ConfigController.IsConfigLoaded() ? data.ConfigController.GetConfigValue("tournaments_next_update_h", DefaultHours) : DefaultHours;
}
