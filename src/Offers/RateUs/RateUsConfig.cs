using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>
/// Settings for when the player is asked for a rating. A "level" is a match, and a failure is a match that the player
/// did not win.
/// </summary>
public sealed record RateUsConfig
{
    [Authored]
    public bool IsEnabled { get; init; } = true;

    /// <summary>Numbers of wins after which the player is asked, in rising order.</summary>
    [Authored]
    public IReadOnlyList<int> Impressions { get; init; } = [];

    /// <summary>Number of wins between two questions, after all <see cref="Impressions"/>.</summary>
    [Authored]
    public int Interval { get; init; }

    /// <summary>Number of earlier wins for which the losses before them are counted.</summary>
    [Authored]
    public int PrevLevelCounted { get; init; }

    /// <summary>Maximum number of failures before the latest win. A negative number means no limit.</summary>
    [Authored]
    public int ActualLevelError { get; init; }

    /// <summary>
    /// Maximum number of failures before all earlier wins together. A negative number means no limit.
    /// </summary>
    [Authored]
    public int PrevLevelError { get; init; }

    /// <summary>
    /// Minimum number of days after a question, after a crash, and after a time when the app did not respond. 0 means
    /// no minimum.
    /// </summary>
    [Authored]
    public int DaysAfterRate { get; init; }

    [Authored]
    public int DaysAfterCrash { get; init; }

    [Authored]
    public int DaysAfterAnr { get; init; }

    /// <summary>Whether to ask in a window of the game's own. Otherwise the platform's dialog is used.</summary>
    [Authored]
    public bool CustomUiForAndroid { get; init; } = true;

    /// <summary>Sorting order of the game's own window for the question. 0 keeps the order from its template.</summary>
    [Authored]
    public int CustomSortingOrder { get; init; } = 10;
}
