using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>Settings in which the tournaments differ from game to game.</summary>
public sealed class TournamentsSettings
{
    /// <summary>Whether the player can swipe from one leaderboard to the other.</summary>
    [Authored]
    public bool UseSwipeForLeaderboards { get; set; }

    /// <summary>Id of the screens for tournaments that have none of their own.</summary>
    [Authored]
    public string DefaultBundleDataName { get; private set; } = "";

    [Authored]
    public string CalibrationFinishKey { get; private set; } = "tournaments_calibration_finish_description_points";

    [Authored]
    public string CalibrationOneLevelLeftKey { get; private set; } = "tournaments_calibration_description_1";

    [Authored]
    public string CalibrationManyLevelsLeftKey { get; private set; } = "tournaments_calibration_description";

    /// <summary>Key of the banner's text about points. If it is empty, the banner does not mention them.</summary>
    [Authored]
    public string BannerDescKey { get; private set; } = "tournaments_banner_score";

    [Authored]
    public string WidgetCalibrationSingleLevelKey { get; private set; } = "tournaments_widget_calibration_1";

    [Authored]
    public string WidgetCalibrationLevelKey { get; private set; } = "tournaments_widget_calibration";

    /// <summary>Keys of the texts of the tutorial pages.</summary>
    [Authored]
    public string[] TutorialDescKey { get; private set; } =
    ["tournaments_tutorial_description_1", "tournaments_tutorial_description_2", "tournaments_tutorial_description_3"];

    /// <summary>Whether the tutorial shows stars instead of cups.</summary>
    [Authored]
    public bool TutorialIsStars { get; private set; } = true;

    /// <summary>Whether there is an icon beside the points in each row.</summary>
    [Authored]
    public bool UseSpecialIconOnPlayers { get; private set; }

    // Sorting orders of popups and screens. With a value below 0, a window keeps the order from its template.
    [Authored]
    public int PopUpSortingOrder { get; private set; } = -1;

    [Authored]
    public int ScreenSortingOrder { get; private set; } = -1;

    /// <summary>Whether the panel below a result shows rows of the leaderboard, and not only ranks.</summary>
    [Authored]
    public bool IsNewWidget { get; private set; } = true;

    /// <summary>Whether the panel animates the player's row when his rank changes.</summary>
    [Authored]
    public bool IsAnimatedWidget { get; private set; } = true;

    public void SetNewWidgetActive(bool isActive) => IsNewWidget = isActive;

    public void SetAnimatedWidgetActive(bool isActive) => IsAnimatedWidget = isActive;
}
