using KivoChess.Engine;

namespace KivoChess.GameServices;

/// <summary>Drives counters, frame by frame. No scene of the game has any now: a round counts its own time.</summary>
public sealed class TimeService : Component, IFrameHook
{
    private readonly List<TimeCounter> _counters = [];

    public void Add(TimeCounter counter) => _counters.Add(counter);

    void IFrameHook.OnFrame()
    {
        for (var i = 0; i < _counters.Count; i++) _counters[i].Update((float)World.Clock.Delta);
    }
}
