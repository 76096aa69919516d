using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>
/// The pictures that a tab has shown since it came into view. It keeps them until it goes, so that a list that scrolls back has them at once.
/// What could not be loaded is asked for again as soon as there is a connection.
/// </summary>
public sealed class AwardPictureCache(AwardsManager manager, Action<uint> changed)
{
    private const float RetrySeconds = 5;

    private sealed class Entry(AbstractAwardModel award)
    {
        public readonly AbstractAwardModel Award = award;
        public Picture? Picture;
        public StubCellState State = StubCellState.Loading;
    }

    private readonly Dictionary<uint, Entry> _entries = [];
    private Routine? _tries;

    /// <summary>Somebody waits for the answer inside the call, and need not be told.</summary>
    private bool _isInsideCall;

    private Entry[] FailedEntries => [.. _entries.Values.Where(static entry => entry.State == StubCellState.NoWifi)];

    /// <summary>What there is of the award's picture now. The owner hears when that changes.</summary>
    public (Picture? Picture, StubCellState State) GetOrLoad(AbstractAwardModel award)
    {
        if (!_entries.TryGetValue(award.AwardId, out var entry))
        {
            _entries[award.AwardId] = entry = new(award);
            _isInsideCall = true;
            Load(entry);
            _isInsideCall = false;
        }
        return (entry.Picture, entry.State);
    }

    public void ReleaseAll()
    {
        _tries?.Stop();
        _tries = null;
        foreach (var entry in _entries.Values) manager.ReleaseSprite(entry.Picture);
        _entries.Clear();
    }

    private void Load(Entry entry)
    {
        entry.State = StubCellState.Loading;
        manager.GetAwardSpriteAsync(entry.Award, AwardResourceType.Thumbnail, (award, picture) =>
        {
            if (_entries.GetValueOrDefault(award.AwardId) != entry)
            {
                manager.ReleaseSprite(picture);     // it comes too late
                return;
            }
            (entry.Picture, entry.State) = (picture, picture is null ? StubCellState.NoWifi : StubCellState.Off);
            if (picture is null) _tries ??= RoutineManager.Instance?.StartCor(RetryFailed());
            if (!_isInsideCall) changed(award.AwardId);
        });
    }

    /// <summary>A server in trouble is asked for one picture after the other, and for all of them once it has given one.</summary>
    private IEnumerator<Wait> RetryFailed()
    {
        for (var next = 0; FailedEntries is { Length: > 0 } missing; next++)
        {
            yield return Wait.RealSeconds(RetrySeconds);
            if (!ApplicationUtils.IsInternetConnection) continue;
            var one = missing[next % missing.Length];
            Load(one);
            yield return Wait.Until(() => one.State != StubCellState.Loading);
            if (one.Picture is null) continue;
            foreach (var entry in FailedEntries) Load(entry);
        }
        _tries = null;
    }
}
