using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>One of the views that the tournament panel on a result screen can show.</summary>
public interface ITournamentsWidgetState
{
    Node Node { get; }

    /// <summary>Height that the view needs below the panel's heading.</summary>
    float PreferredHeight { get; }
    void UpdateState(TournamentEvent tournament);
}

/// <summary>Shows how many trial games are left before the player joins the leaderboard.</summary>
public sealed class WidgetCalibrationState : Component, ITournamentsWidgetState
{
    [Authored]
    private LocalizedRichTextField _calibrationText = null!;

    [Authored]
    private Node _icon = null!;

    [Authored]
    private Node _noInternetContainer = null!;

    public float PreferredHeight => Box.Size.Y;

    public void UpdateState(TournamentEvent tournament)
    {
        _icon.Active = !tournament.WaitingForUpdate;
        _noInternetContainer.Active = tournament.WaitingForUpdate;
        var (settings, left) = (TournamentsController.Instance!.Settings, tournament.CalibrationGamesLeft);
        _calibrationText.Values = [left];
        _calibrationText.KeyProperty =
            tournament.WaitingForUpdate ? "tournaments_widget_calibration_no_internet"
            : left == 1 ? settings.WidgetCalibrationSingleLevelKey
            : settings.WidgetCalibrationLevelKey;
    }
}
