using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>When the player is asked for a rating. "Levels" are matches; a failure is one that the player did not win.</summary>
public sealed record RateUsConfig
{
    [Authored] public bool IsEnabled { get; init; } = true;

    /// <summary>After how many wins the player is asked, from few to many.</summary>
    [Authored] public IReadOnlyList<int> Impressions { get; init; } = [];

    /// <summary>After the last of them: how many wins lie between two questions.</summary>
    [Authored] public int Interval { get; init; }

    /// <summary>How many won levels before the last one are looked at for failures.</summary>
    [Authored] public int PrevLevelCounted { get; init; }

    /// <summary>How often the player may have failed before the win just now. A negative number allows any.</summary>
    [Authored] public int ActualLevelError { get; init; }

    /// <summary>The same for all the levels before together.</summary>
    [Authored] public int PrevLevelError { get; init; }

    /// <summary>Days of rest after a question, a crash, and a time in which the app did not answer. 0 is none.</summary>
    [Authored] public int DaysAfterRate { get; init; }
    [Authored] public int DaysAfterCrash { get; init; }
    [Authored] public int DaysAfterAnr { get; init; }

    /// <summary>The question is a window of the game's own. Otherwise the platform asks.</summary>
    [Authored] public bool CustomUiForAndroid { get; init; } = true;

    /// <summary>What that window lies over; 0 leaves it as its template has it.</summary>
    [Authored] public int CustomSortingOrder { get; init; } = 10;
}
