using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>What the tournaments hear from the game, and what they ask of it.</summary>
public interface ITournamentsAppStateSender
{
    AuthUserInfo AuthUserInfo { get; }

    /// <summary>The player's strength in the game's own eyes; below 1 the service finds out by itself.</summary>
    int ScoreGroup { get; }

    /// <summary>The player has played enough to be bothered with tournaments.</summary>
    bool IsPlayerReady { get; }

    /// <summary>There is another <see cref="AuthUserInfo"/>.</summary>
    event Action? OnAuthenticated;

    /// <summary>A game has ended, and brought this many points.</summary>
    event Action<int>? OnLevelCompleted;

    /// <summary>The player wants to play.</summary>
    /// <param name="from">The button that he pressed.</param>
    void PlayLevelRequested(Box from);
}

public interface ITournamentsUiAdapter
{
    /// <summary>The present scene's. Tournaments have none of their own.</summary>
    IWindowsManager? GetWindowsManager();

    /// <summary>A popup waits. When it suits the game, it calls <see cref="TournamentsController.TryShowPendingPopUp"/>.</summary>
    void RequestShowPopUp();

    /// <summary>It no longer waits.</summary>
    void CancelRequestShowPopup();
}

public enum TournamnetsSoundPlacement { click = 0 }

public interface ITournamentsSoundsAdapter
{
    void SoundRequested(TournamnetsSoundPlacement placement);
}

/// <summary>Keeps a record for each tournament.</summary>
public interface ITournamentsProgressCollection
{
    T? GetProgress<T>(string id) where T : class;
    void SetProgress<T>(string id, T progress) where T : class;

    /// <returns>Whether there was one.</returns>
    bool DeleteProgress<T>(string id) where T : class;
}
