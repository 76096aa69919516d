using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>One of the faces of the block below a result.</summary>
public interface ITournamentsWidgetState
{
    Node Node { get; }

    /// <summary>What it needs below the block's heading.</summary>
    float PreferredHeight { get; }
    void UpdateState(TournamentEvent tournament);
}

/// <summary>The player is not on the table yet.</summary>
public sealed class WidgetCalibrationState : Component, ITournamentsWidgetState
{
    [Authored] private LocalizedRichTextField _calibrationText = null!;
    [Authored] private Node _icon = null!, _noInternetContainer = null!;

    public float PreferredHeight => Box.Size.Y;

    public void UpdateState(TournamentEvent tournament)
    {
        (_icon.Active, _noInternetContainer.Active) = (!tournament.WaitingForUpdate, tournament.WaitingForUpdate);
        var (settings, left) = (TournamentsController.Instance!.Settings, tournament.CalibrationGamesLeft);
        _calibrationText.Values = [left];
        _calibrationText.KeyProperty = tournament.WaitingForUpdate ? "tournaments_widget_calibration_no_internet"
            : left == 1 ? settings.WidgetCalibrationSingleLevelKey : settings.WidgetCalibrationLevelKey;
    }
}
