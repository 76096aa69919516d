using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Shows the remaining lives. Hearts are filled from the first and emptied from the last.</summary>
public sealed class LivesBarHearts : LivesBarBase
{
    /// <summary>Empty picture of each heart.</summary>
    [Authored]
    private Image[] _itemsInactive = [];

    /// <summary>Full picture of each heart, at the same place and in the same order as the empty ones.</summary>
    [Authored]
    private Image[] _itemsActive = [];

    private readonly Dictionary<int, Tween> _animations = [];
    private int? _count;

    private int HeartCount => Math.Min(_itemsInactive.Length, _itemsActive.Length);

    public override void SetCount(int count)
    {
        if (count < 0 || count > HeartCount)
            throw new ArgumentOutOfRangeException(
                nameof(count),
                count,
                $"New count must be in range [0, {HeartCount}]"
            );
        if (_count is null)
            HideAllHearts();
        var old = _count ?? 0;
        _count = count;
        for (var i = old; i < count; i++)
            AnimateHeart(i, isFull: true, delay: (i - old) * DesignConstants.HeartDelayBetween);
        for (var i = old - 1; i >= count; i--)
            AnimateHeart(i, isFull: false, delay: (old - 1 - i) * DesignConstants.HeartDelayBetween);
    }

    private void HideAllHearts()
    {
        for (var i = 0; i < _itemsActive.Length; i++)
            _itemsActive[i].Enabled = false;
        for (var i = HeartCount; i < _itemsInactive.Length; i++)
            _itemsInactive[i].Enabled = false;
    }

    /// <summary>
    /// Changes a heart with an animation. A previous animation is finished first, because its end would otherwise hide
    /// the heart.
    /// </summary>
    private void AnimateHeart(int index, bool isFull, float delay)
    {
        if (_animations.TryGetValue(index, out var running))
            running.Finish();
        var (comes, goes) = isFull
            ? (_itemsActive[index], _itemsInactive[index])
            : (_itemsInactive[index], _itemsActive[index]);
        var seconds = isFull ? DesignConstants.HeartIncreaseDuration : DesignConstants.HeartDecreaseDuration;
        _animations[index] = new Sequence()
            .Idle(delay)
            .Do(() =>
            {
                goes.Enabled = comes.Enabled = true;
                comes.Node.Scale = new(0);
            })
            .Then(goes.Node.ScaleTo(0, seconds).Ease(DesignConstants.CurveLivesBar))
            .With(goes.FadeTo(0, seconds).Ease(DesignConstants.CurveLivesBar))
            .With(comes.Node.ScaleTo(1, seconds).Ease(DesignConstants.CurveLivesBar))
            .With(comes.FadeTo(1, seconds).Ease(DesignConstants.CurveLivesBar))
            .Do(() => goes.Enabled = false)
            .RealTime()
            .EndWith(this);
    }
}
