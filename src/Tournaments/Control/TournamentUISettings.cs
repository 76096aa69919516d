using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>Settings for a screen or popup of a tournament.</summary>
/// <param name="Placement">Name of the screen below, for reports.</param>
public record TournamentUISettings(TournamentEvent? Tournament, string? Placement)
{
    /// <summary>Whether to request new data from the service.</summary>
    public bool SendRequest { get; init; }

    public Action? OnClose { get; init; }

    /// <summary>
    /// Sorting order of the window. With a value below 0, the window keeps the order from its template.
    /// </summary>
    public int SortingOrder { get; init; } = -1;
}

public sealed record TournamentAwardPopUpSettings(TournamentEvent? Tournament, string? Placement, uint MedalId)
    : TournamentUISettings(Tournament, Placement);

public class TournamentWithStepsSettings : PagesSettings
{
    public required TournamentEvent? Tournament { get; init; }
    public required string? Placement { get; init; }
    public int SortingOrder { get; init; } = -1;
}

public sealed class TournamentAwardsPopUpSettings : TournamentWithStepsSettings
{
    public required IReadOnlyList<AchievementInfo> Medals { get; init; }
    public Action? OnClose { get; init; }
}
