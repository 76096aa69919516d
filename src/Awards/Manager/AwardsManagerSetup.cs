using KivoChess.Content;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>What the awards use of the game.</summary>
public sealed record AwardsManagerSetup(
    IDataProvider DataProvider, IKivoAppController KivoAppController, IAwardsAdapterSounds AwardsAdapterSounds, ENetwork Network,
    LocalizationControllerBase LocalizationController, IKivoAbController AbController, IAwardsAdapterChallenges AdapterChallenges,
    AwardsServerLink AwardsServer, UserProfileServerLink UserProfileServer);

/// <summary>How the awards are shown in this game.</summary>
public sealed class AwardsManagerSettings
{
    /// <summary>For players of whom nothing is known yet; the game says later which features are on.</summary>
    [Authored] public ActiveOptions Options { get; set; }

    /// <summary>The tabs can also be turned with a finger.</summary>
    [Authored] public bool EnabledSwipes { get; set; } = true;

    /// <summary>A month without a finished day has a bar, too.</summary>
    [Authored] public bool ShowProgressOnZero { get; set; } = true;
    [Authored] public bool ShowNewAwardsBadges { get; set; }
}
