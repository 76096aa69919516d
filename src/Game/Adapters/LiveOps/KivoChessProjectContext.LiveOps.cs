/*
 * Creates the live events' wrapper and registers its deep link handler, but only if the profile
 * has live events and their configuration asset is set.
 */
using KivoChess.Engine;

namespace KivoChess.Game;

/// <summary>This part sets up the live events, which run for a limited time.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<LiveOpsFeatureConfig> _liveOps;

    partial void SetUpLiveOps()
    {
        if (!_userProfile.IsLiveOps || !_liveOps.IsSet)
            return;
        var wrapper = new LiveOpsWrapper();
        Bind(wrapper);
        // One instance goes to both the app-state sender and the wrapper, so they act on the same
        // interface.
        var ui = new LiveOpsUiAdapter(_kivoUtils, _zendesk);
        wrapper.Initialize(
            _liveOps.Value,
            new(_appController, _gameModes, Service<GameManager>(), ui, _gameProfile, _settings),
            ui,
            _settings,
            _localizationListener,
            _windows,
            _kivoUtils,
            _gameModes
        );
        DeepLinkHelper.Add(wrapper.OpenLiveOpsScreenFromDeeplink);
    }
}
