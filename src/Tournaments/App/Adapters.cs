using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Reports the player's games to the tournaments, and starts new ones.</summary>
public interface ITournamentsAppStateSender
{
    AuthUserInfo AuthUserInfo { get; }

    /// <summary>Group of equally strong players. If it is below 1, the service chooses a group.</summary>
    int ScoreGroup { get; }

    /// <summary>Whether the player has played enough to be offered tournaments.</summary>
    bool HasPlayedEnough { get; }

    /// <summary>Raised when <see cref="AuthUserInfo"/> has changed.</summary>
    event Action? OnAuthenticated;

    /// <summary>Raised with the points of a finished game.</summary>
    event Action<int>? OnLevelCompleted;

    /// <summary>Called when the player wants to play.</summary>
    /// <param name="from">The pressed button.</param>
    void PlayLevelRequested(Box from);
}

public interface ITournamentsUiAdapter
{
    /// <summary>Returns the windows of the current scene, because tournaments have none of their own.</summary>
    IWindowsManager? GetWindowsManager();

    /// <summary>
    /// Called when a popup is pending. The game shows it at a suitable moment with <see
    /// cref="TournamentsController.TryShowPendingPopUp"/>.
    /// </summary>
    void RequestShowPopUp();

    /// <summary>Called when the popup is no longer pending.</summary>
    void CancelRequestShowPopup();
}

public enum TournamnetsSoundPlacement
{
    click = 0,
}

public interface ITournamentsSoundsAdapter
{
    void SoundRequested(TournamnetsSoundPlacement placement);
}

/// <summary>Saves the progress of each tournament.</summary>
public interface ITournamentsProgressCollection
{
    T? GetProgress<T>(string id)
        where T : class;
    void SetProgress<T>(string id, T progress)
        where T : class;

    /// <returns>Whether there was any progress.</returns>
    bool DeleteProgress<T>(string id)
        where T : class;
}
