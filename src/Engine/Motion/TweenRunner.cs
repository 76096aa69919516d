namespace KivoChess.Engine;

/// <summary>Advances all tweens once in each frame, in the order in which they were created.</summary>
internal sealed class TweenRunner(World world)
{
    private readonly List<Tween> _tweens = [];
    private Ticker _game;
    private Ticker _real;

    public Tween Add(Tween tween)
    {
        if (tween.IsListed)
            return tween;
        tween.IsListed = true;
        _tweens.Add(tween);
        return tween;
    }

    /// <summary>
    /// Advances the tweens. Those created meanwhile start in the next frame, otherwise a chain of tweens without length
    /// could block this one.
    /// </summary>
    public void Run()
    {
        var game = _game.Advance(world.Clock.Delta);
        var real = _real.Advance(world.Clock.RealDelta);
        for (int i = 0, count = _tweens.Count; i < count; i++)
            if (!_tweens[i].IsStep)
                _tweens[i].Advance(game, real);

        var kept = 0;
        for (var i = 0; i < _tweens.Count; i++)
        {
            var tween = _tweens[i];
            tween.IsListed = tween.Active && !tween.IsStep;
            if (tween.IsListed)
                _tweens[kept++] = tween;
        }
        _tweens.RemoveRange(kept, _tweens.Count - kept);
    }

    public bool Any(object target) => _tweens.Exists(tween => tween.IsAnimating(target));

    public void Report(Exception problem, object source) => world.Log.Error(problem, source);

    /// <summary>Converts a clock to whole microseconds without losing the fractions.</summary>
    private struct Ticker
    {
        private double _now;

        public long Advance(float seconds)
        {
            var before = (long)Math.Round(_now);
            _now += seconds * 1e6;
            return (long)Math.Round(_now) - before;
        }
    }
}
