using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>Services of the game that the awards need.</summary>
public sealed record AwardsManagerSetup(
    IDataProvider DataProvider,
    IKivoAppController KivoAppController,
    IAwardsAdapterSounds AwardsAdapterSounds,
    ENetwork Network,
    LocalizationControllerBase LocalizationController,
    IKivoAbController AbController,
    IAwardsAdapterChallenges AdapterChallenges,
    AwardsServerLink AwardsServer,
    UserProfileServerLink UserProfileServer
);

/// <summary>Settings for the display of awards.</summary>
public sealed class AwardsManagerSettings
{
    /// <summary>
    /// Default for the kinds of awards that are shown. The game replaces it as soon as it knows which features are
    /// switched on.
    /// </summary>
    [Authored]
    public ActiveOptions Options { get; set; }

    /// <summary>Whether the player can swipe between the tabs.</summary>
    [Authored]
    public bool EnabledSwipes { get; set; } = true;

    /// <summary>Whether a month without a finished day has a progress bar.</summary>
    [Authored]
    public bool ShowProgressOnZero { get; set; } = true;

    [Authored]
    public bool ShowNewAwardsBadges { get; set; }
}
