using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Data of the app for the service and the screens.</summary>
public sealed class AppInfoProvider(
    TournamentsSettings settings,
    TournamentsInitializationData data,
    TournamentsServerLink link
)
{
    private const int DefaultHoursUntilUpdate = 6;

    public string AppId { get; } = data.AppController.Eaid;
    public string AppVersion { get; } = World.Current.Options.AppVersion;
    public IReadOnlyList<string> ActualGroups => data.AbController.ActualGroups;

    /// <summary>Text that only the game and the service know. It is part of each request's hash.</summary>
    public string Secret => link.Secret;
    public string DefaultBundleDataName => settings.DefaultBundleDataName;
    public bool UseSwipeForLeaderboards => settings.UseSwipeForLeaderboards;

    /// <summary>
    /// Number of seconds after a tournament in which the player is still told that he has won nothing.
    /// </summary>
    public int NextTimePopUpSkipInSeconds => 2 * 24 * 3600;

    /// <summary>Hours until the next request, if the service has not set a time for it.</summary>
    public int NextUpdateDefaultValueInHours =>
        data.ConfigController.IsConfigLoaded()
            ? data.ConfigController.GetConfigValue("tournaments_next_update_h", DefaultHoursUntilUpdate)
            : DefaultHoursUntilUpdate;
}
