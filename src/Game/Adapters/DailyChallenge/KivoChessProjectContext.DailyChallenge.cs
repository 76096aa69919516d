/*
 * Creates the daily challenge's wrapper and connects it to the awards and the menu, provided the
 * profile has the challenge and an awards manager is already bound.
 */
using KivoChess.Awards;
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>This part sets up the daily challenge: a level for each day, and a cup for each completed month.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<DailyChallengeFeatureConfig> _dailyChallenge;

    partial void SetUpDailyChallenge()
    {
        if (!_userProfile.IsDc || GetInstance<AwardsManager>() is not { } awards)
            return;
        var wrapper = new DailyChallengeWrapper();
        Bind(wrapper);
        wrapper.InitDailyChallenge(
            _dailyChallenge.Value,
            _settings,
            _appController,
            _zendesk,
            _gameModes,
            _userProfile,
            _localizationListener,
            _windows,
            awards
        );
        // Has to follow InitDailyChallenge, which creates the app-state sender used by this call
        // and the controller used by the menu screen below; neither is checked for null here.
        wrapper.SetupAwardsAdapter(Service<AwardsAdapterChallenges>());
        Service<MenuScreens>()
            .Add(
                nameof(TabBarButtonType.DailyChallenge),
                new DailyChallengeMenuScreen(wrapper.DailyChallengeController!)
            );
    }
}
