/*
 * Builds the awards manager for profiles that have awards, then binds it with its challenge and
 * event adapters so that other code can look them up. The daily challenge's set-up asks for the
 * bound manager and does nothing without it, so this step has to run first. The manager is
 * initialised before it is bound or given to the menu screen.
 */
using KivoChess.Awards;
using KivoChess.Content;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>This part sets up the awards for the daily challenge, live events and tournaments.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<AwardsManagerSettings> _awards;

    partial void SetUpAwards()
    {
        if (!_userProfile.IsAwards)
            return;
        var services = GetInstance<ServiceList>()!;
        var challenges = new AwardsAdapterChallenges();
        var manager = new AwardsManager();
        manager.Init(
            new(
                _settings,
                _appController,
                new AwardsAdapterSounds(),
                _network,
                LocalizationControllerBase.Instance!,
                GetInstance<IKivoAbController>()!,
                challenges,
                services.Fill(new AwardsServerLink()),
                services.Fill(new UserProfileServerLink())
            ),
            _awards.Value
        );
        // Live events and tournaments share one flag, so either is enough to set it.
        manager.SetOptions(
            (_userProfile.IsDc ? ActiveOptions.Challenges : 0)
                | (_userProfile.IsLiveOps || _userProfile.IsTournaments ? ActiveOptions.Events : 0)
        );
        _appController.RemoveUserData += done =>
        {
            manager.Clear();
            done();
        };
        Bind(manager);
        Bind(challenges);
        Bind(new AwardsAdapterEvents());
        GetInstance<MenuScreens>()!.Add("awards", new AwardsMenuScreen(manager));
    }
}
