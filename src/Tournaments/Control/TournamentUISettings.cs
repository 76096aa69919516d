using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>What a tournament's screen or popup is opened with.</summary>
/// <param name="Placement">The screen below, for the reports.</param>
public record TournamentUISettings(TournamentEvent? Tournament, string? Placement)
{
    /// <summary>The table is to be brought up to date.</summary>
    public bool SendRequest { get; init; }

    /// <summary>Comes when the popup has gone.</summary>
    public Action? OnClose { get; init; }

    /// <summary>Its place in the drawing order; below 0 where it is opened.</summary>
    public int SortingOrder { get; init; } = -1;
}

public sealed record TournamentAwardPopUpSettings(TournamentEvent? Tournament, string? Placement, uint MedalId) : TournamentUISettings(Tournament, Placement);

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
