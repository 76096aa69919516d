using KivoChess.Engine;

namespace KivoChess.Tournaments;

/// <summary>The player's way from the place where he saw himself last to the one that he has now.</summary>
public sealed partial class LeaderboardView
{
    private const float Lifted = 1.02f, LiftSeconds = 0.5f, MoveSeconds = 1, OthersCountAt = 0.25f, PlayerCountsAt = 0.9f;
    private const float SecondsPerPoint = 0.25f, LongestCount = 2;

    private LeaderboardsOpenData _way;
    private bool _isClimbing, _haveOthersMoved, _hasPlayerArrived;
    private int _countedScore;

    private void PrepareClimb()
    {
        (_haveOthersMoved, _hasPlayerArrived) = (false, false);
        _countedScore = _way.OldScore >= 0 ? _way.OldScore : _way.NewScore;
        Move(_way.NewRank, _way.OldRank);
    }

    private void Climb()
    {
        var way = _way;
        if (_list!.RowAt(way.OldRank) is not LeaderboardPlayerEntryView player)
        {
            Arrive();
            return;
        }

        var counting = MathF.Min(Math.Abs(way.NewScore - _countedScore) * SecondsPerPoint, LongestCount);
        var motion = new Sequence().Do(() => player.Lift(true));
        if (counting > 0) motion.Then(Tween.Value(_countedScore, way.NewScore, counting, Count).Ease(Eases.OutSine));
        motion.Then(player.Node.ScaleTo(Lifted, LiftSeconds));
        var start = counting + LiftSeconds;
        motion.DoAt(start, () =>
        {
            _list.MoveRow(way.OldRank, way.NewRank, MoveSeconds);
            _list.AnimateTo(way.NewRank, MoveSeconds, InTheMiddle);
        });
        motion.DoAt(start + OthersCountAt, () => Refill(ref _haveOthersMoved));
        motion.DoAt(start + PlayerCountsAt, () => Refill(ref _hasPlayerArrived));
        motion.At(start + MoveSeconds, player.Node.ScaleTo(1, LiftSeconds));
        Begin(motion, () =>
        {
            player.Node.Scale = System.Numerics.Vector2.One;
            Arrive();
            if (way.NewRank < way.OldRank && _list.RowAt(way.NewRank) is { } row) OnParticles?.Invoke(row.Box);
            Stop();
        });

        void Count(float score)
        {
            _countedScore = (int)score;
            Fill(player, way.OldRank);
            player.Lift(true);
        }
    }

    /// <summary>The rows are in their true order again, and nothing on the screen changes by that.</summary>
    private void Arrive()
    {
        _isClimbing = false;
        Move(_way.OldRank, _way.NewRank);
        _list!.Refresh();
        _list.ScrollTo(_way.NewRank, InTheMiddle);
    }

    private void Refill(ref bool isTrue)
    {
        isTrue = true;
        foreach (var (index, row) in _list!.Shown)
        {
            var entry = (LeaderboardPlayerEntryView)row;
            Fill(entry, index);
            entry.Lift(index == _way.OldRank);
        }
    }

    private void Move(int from, int to)
    {
        var player = _rows[from];
        _rows.RemoveAt(from);
        _rows.Insert(to, player);
    }

    /// <summary>The numbers change on the way, before the rows have changed their order.</summary>
    private int PlaceOf(int index)
    {
        if (!_isClimbing) return index;
        var (from, to) = (_way.OldRank, _way.NewRank);
        if (index == from) return _hasPlayerArrived ? to : from;
        if (!_haveOthersMoved) return index;
        return index >= to && index < from ? index + 1 : index > from && index <= to ? index - 1 : index;
    }

    /// <summary>There is no line beside the player's bar.</summary>
    private void Fill(LeaderboardPlayerEntryView row, int index)
    {
        var (player, place) = (_rows[index], PlaceOf(index));
        var isAbovePlayer = index + 1 < _rows.Count && _rows[index + 1].IsPlayer;
        row.Show(new(player, place, _isClimbing && player.IsPlayer ? _countedScore : player.Score, RankOf(place), HasDivider: !player.IsPlayer && !isAbovePlayer && !_isWidget, _isWidget));
    }
}
