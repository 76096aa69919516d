/*
 * Animates a rank change while the data and the visible rows are briefly in different orders.
 * PrepareClimb puts the player back at his old index in _rows before the list is shown.
 * AnimateClimb counts the points, slides the row and switches the numbers through two flags, while
 * _rows keeps the old order and ShownPlaceOf works out the coming ranks. FinishClimb then puts
 * _rows into the final order and refreshes the list. It may run only once per PrepareClimb, since
 * a second run would move another player's entry.
 */
using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>This part moves the player's row from the rank that he saw last to his current rank.</summary>
public sealed partial class LeaderboardView
{
    private const float LiftedScale = 1.02f;
    private const float LiftSeconds = 0.5f;
    private const float MoveSeconds = 1;
    /// <summary>
    /// Both rank delays count from the start of the slide, which lasts 1 second, so the numbers
    /// change before the row arrives.
    /// </summary>
    private const float OtherRanksDelay = 0.25f;
    private const float PlayerRankDelay = 0.9f;
    private const float SecondsPerPoint = 0.25f;
    private const float MaxCountSeconds = 2;

    private LeaderboardsOpenData _rankChange;
    private bool _isClimbing;
    private bool _areOtherRanksUpdated;
    private bool _isPlayerRankUpdated;
    private int _shownScore;

    private void PrepareClimb()
    {
        _areOtherRanksUpdated = false;
        _isPlayerRankUpdated = false;
        // An old score of -1 is unknown, so the new score is shown from the start and no counting
        // follows.
        _shownScore = _rankChange.OldScore >= 0 ? _rankChange.OldScore : _rankChange.NewScore;
        MoveRow(_rankChange.NewRank, _rankChange.OldRank);
    }

    private void AnimateClimb()
    {
        var change = _rankChange;
        // Only visible rows exist. Without one at the old rank there is nothing to animate, so the
        // final order is set at once.
        if (_list!.RowAt(change.OldRank) is not LeaderboardPlayerEntryView player)
        {
            FinishClimb();
            return;
        }

        // From 4 to 7 points, counting takes 0.75 seconds and the slide starts at 1.25. From 8
        // points of difference on, the limit of 2 seconds applies.
        var counting = MathF.Min(Math.Abs(change.NewScore - _shownScore) * SecondsPerPoint, MaxCountSeconds);
        var motion = new Sequence().Do(() => player.SetLifted(true));
        if (counting > 0)
            motion.Then(Tween.Value(_shownScore, change.NewScore, counting, Count).Ease(Eases.OutSine));
        motion.Then(player.Node.ScaleTo(LiftedScale, LiftSeconds));
        var start = counting + LiftSeconds;
        motion.DoAt(start, () =>
        {
            _list.MoveRow(change.OldRank, change.NewRank, MoveSeconds);
            _list.AnimateTo(change.NewRank, MoveSeconds, InTheMiddle);
        });
        motion.DoAt(start + OtherRanksDelay, () => UpdateRanks(ref _areOtherRanksUpdated));
        motion.DoAt(start + PlayerRankDelay, () => UpdateRanks(ref _isPlayerRankUpdated));
        motion.At(start + MoveSeconds, player.Node.ScaleTo(1, LiftSeconds));
        // FinishClimb comes before RowAt, so that the new rank holds the player's row. Stop comes
        // last, because its event can run a waiting action that prepares this leaderboard again.
        StartAnimation(motion, () =>
        {
            player.Node.Scale = System.Numerics.Vector2.One;
            FinishClimb();
            if (change.NewRank < change.OldRank && _list.RowAt(change.NewRank) is { } row)
                OnParticles?.Invoke(row.Box);
            Stop();
        });

        void Count(float score)
        {
            _shownScore = (int)score;
            FillRow(player, change.OldRank);
            player.SetLifted(true);
        }
    }

    /// <summary>Puts the rows into their final order, which does not change what the player sees.</summary>
    private void FinishClimb()
    {
        // Cleared before Refresh, because FillRow would otherwise still show the climbing rank and
        // score.
        _isClimbing = false;
        MoveRow(_rankChange.OldRank, _rankChange.NewRank);
        _list!.Refresh();
        _list.ScrollTo(_rankChange.NewRank, InTheMiddle);
    }

    private void UpdateRanks(ref bool isUpdated)
    {
        isUpdated = true;
        foreach (var (index, row) in _list!.ActiveRows)
        {
            var entry = (LeaderboardPlayerEntryView)row;
            FillRow(entry, index);
            entry.SetLifted(index == _rankChange.OldRank);
        }
    }

    private void MoveRow(int from, int to)
    {
        // The target index applies after the removal: moving 3 to 1 turns A, B, C, D into A, D, B,
        // C.
        var player = _rows[from];
        _rows.RemoveAt(from);
        _rows.Insert(to, player);
    }

    /// <summary>
    /// Returns the rank to show in a row. During the climb, the numbers change before the order of the rows does.
    /// </summary>
    private int ShownPlaceOf(int index)
    {
        if (!_isClimbing)
            return index;
        var (from, to) = (_rankChange.OldRank, _rankChange.NewRank);
        if (index == from)
            return _isPlayerRankUpdated ? to : from;
        if (!_areOtherRanksUpdated)
            return index;
        // Climbing from 5 to 2, indexes 2, 3 and 4 show 3, 4 and 5. Falling from 2 to 5, indexes
        // 3, 4 and 5 show 2, 3 and 4.
        return index >= to && index < from ? index + 1
            : index > from && index <= to ? index - 1
            : index;
    }

    /// <summary>Shows a player in a row. There is no divider beside the player's own row.</summary>
    private void FillRow(LeaderboardPlayerEntryView row, int index)
    {
        var (player, place) = (_rows[index], ShownPlaceOf(index));
        var isAbovePlayer = index + 1 < _rows.Count && _rows[index + 1].IsPlayer;
        row.Show(
            new(
                player,
                place,
                _isClimbing && player.IsPlayer ? _shownScore : player.Score,
                RankInfoOf(place),
                HasDivider: !player.IsPlayer && !isAbovePlayer && !_isWidget,
                _isWidget
            )
        );
    }
}
