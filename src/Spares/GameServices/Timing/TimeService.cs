using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>
/// Updates all counters in each frame. No scene of the game has this component, because rounds measure their own time.
/// </summary>
public sealed class TimeService : Component, IFrameHook
{
    private readonly List<TimeCounter> _counters = [];

    public void Add(TimeCounter counter) => _counters.Add(counter);

    void IFrameHook.OnFrame()
    {
        for (var i = 0; i < _counters.Count; i++)
            _counters[i].Update((float)World.Clock.Delta);
    }
}
