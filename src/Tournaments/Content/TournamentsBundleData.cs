using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Contents that a tournament brings with it: its screens, pages and texts.</summary>
[PackSafe]
public sealed class TournamentsBundleData
{
    /// <summary>Screens, popups, and the menu's banner.</summary>
    [Authored]
    public UiSceneSettingsLazy? UiScreenSettings;

    [Authored]
    public SlidedPages? TutorialPages;

    /// <summary>Template for a page of the popup with several medals.</summary>
    [Authored]
    public Asset<Node> AwardPageTemplate;

    [Authored]
    public LocalizationTextFiles? Localization;

    public bool IsValid =>
        UiScreenSettings is not null
        && AwardPageTemplate.IsSet
        && TutorialPages is { Pages.Count: > 0 }
        && Localization is { FilesList.Count: > 0 };
}
