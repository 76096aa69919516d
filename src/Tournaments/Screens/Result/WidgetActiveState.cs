/*
 * Shows the player's standing as two rows of numbers, each with an optional arrow for the change
 * in rank. UpdateState decides what the rows mean from the number of leaderboards, and its local
 * function Show fills one row and passes the change to that row's indicator. While the tournament
 * waits for an update, the numbers and arrows give way to the no-internet nodes.
 */
using System.Globalization;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Tournaments;

/// <summary>
/// Shows how many ranks the player has climbed or lost, with an arrow and a colour for each direction.
/// </summary>
public sealed class WidgetPositionIndicator : Component
{
    [Authored]
    private Image _container = null!;

    [Authored]
    private Label _delta = null!;

    [Authored]
    private Node _up = null!;

    [Authored]
    private Node _down = null!;

    /// <param name="delta">Number of ranks climbed. Negative if ranks were lost.</param>
    public void SetDelta(int delta, bool isWaiting)
    {
        // Hidden when nothing has changed or the ranks are not up to date. The sign is shown by
        // arrow and colour only: -3 gives the text "3", the down arrow and the descending colour.
        Node.Active = delta != 0 && !isWaiting;
        _delta.Text = LocalizationControllerBase.Instance!.PrepareForLabel(
            Math.Abs(delta).ToString(CultureInfo.InvariantCulture)
        );
        _up.Active = delta > 0;
        _down.Active = delta < 0;
        // If the theme has no such colour, the container keeps the one it has.
        if (
            ThemeManager.GetColorStatic(
                delta > 0 ? TournamentsThemeColorsKey.tn_widget_asc : TournamentsThemeColorsKey.tn_widget_desc,
                out var color
            )
        )
            _container.Color = color;
    }
}

/// <summary>Shows the player's ranks as numbers, for games whose panel has no leaderboard.</summary>
public sealed class WidgetActiveState : Component, ITournamentsWidgetState
{
    /// <summary>
    /// This array and the three below are parallel: index 0 is the upper row and 1 the lower, so
    /// each needs at least two elements.
    /// </summary>
    [Authored]
    private LocalizedRichTextField[] _names = [];

    [Authored]
    private Node[] _noInternet = [];

    [Authored]
    private Label[] _positions = [];

    [Authored]
    private WidgetPositionIndicator[] _indicators = [];

    public float PreferredHeight => Box.Size.Y;

    public void UpdateState(TournamentEvent tournament)
    {
        // Without leaderboards there is no rank to read, so the rows keep their earlier content.
        if (!tournament.HasLeaderboards)
            return;
        // With two or more leaderboards the rows show the ranks in the first two. With one, they
        // show its rank and the player's total score.
        var hasBest = tournament.Leaderboards.Count > 1;
        // Ranks are counted from 0 in the data, so rank 0 is shown as 1.
        Show(
            0,
            hasBest ? "tournaments_widget_total_score" : "tournaments_widget_position",
            tournament.GetPlayerRank(0) + 1,
            tournament.GetRankDelta(0)
        );
        if (hasBest)
            Show(1, "tournaments_widget_best_score", tournament.GetPlayerRank(1) + 1, tournament.GetRankDelta(1));
        else
            Show(1, "tournaments_widget_total_score", tournament.LocalTotalScore, 0);

        void Show(int row, string name, int number, int delta)
        {
            _names[row].KeyProperty = name;
            _noInternet[row].Active = tournament.WaitingForUpdate;
            _positions[row].Node.Active = !tournament.WaitingForUpdate;
            _positions[row].Text = LocalizationControllerBase.Instance!.PrepareForLabel(
                number.ToString(CultureInfo.InvariantCulture)
            );
            _indicators[row].SetDelta(delta, tournament.WaitingForUpdate);
        }
    }
}
