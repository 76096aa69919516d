using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>How the tournaments of this game differ from those of others.</summary>
public sealed class TournamentsSettings
{
    /// <summary>A finger turns from one table to the other.</summary>
    [Authored] public bool UseSwipeForLeaderboards { get; set; }

    /// <summary>The bundle of a tournament that names none.</summary>
    [Authored] public string DefaultBundleDataName { get; private set; } = "";

    [Authored] public string CalibrationFinishKey { get; private set; } = "tournaments_calibration_finish_description_points";
    [Authored] public string CalibrationOneLevelLeftKey { get; private set; } = "tournaments_calibration_description_1";
    [Authored] public string CalibrationManyLevelsLeftKey { get; private set; } = "tournaments_calibration_description";

    /// <summary>Empty: the banner says nothing of points.</summary>
    [Authored] public string BannerDescKey { get; private set; } = "tournaments_banner_score";
    [Authored] public string WidgetCalibrationSingleLevelKey { get; private set; } = "tournaments_widget_calibration_1";
    [Authored] public string WidgetCalibrationLevelKey { get; private set; } = "tournaments_widget_calibration";

    /// <summary>What the pages of the explanation say.</summary>
    [Authored] public string[] TutorialDescKey { get; private set; } = ["tournaments_tutorial_description_1", "tournaments_tutorial_description_2", "tournaments_tutorial_description_3"];

    /// <summary>Rounds bring stars, and not cups.</summary>
    [Authored] public bool TutorialIsStars { get; private set; } = true;

    /// <summary>The points of each row have a sign beside them.</summary>
    [Authored] public bool UseSpecialIconOnPlayers { get; private set; }

    /// <summary>Places in the drawing order; below 0 the windows stand where they are opened.</summary>
    [Authored] public int PopUpSortingOrder { get; private set; } = -1;
    [Authored] public int ScreenSortingOrder { get; private set; } = -1;

    /// <summary>The block below a result shows a piece of the table, and not only places.</summary>
    [Authored] public bool IsNewWidget { get; private set; } = true;

    /// <summary>The player's row climbs in there.</summary>
    [Authored] public bool IsAnimatedWidget { get; private set; } = true;

    public void SetNewWidgetActive(bool isActive) => IsNewWidget = isActive;
    public void SetAnimatedWidgetActive(bool isActive) => IsAnimatedWidget = isActive;
}
