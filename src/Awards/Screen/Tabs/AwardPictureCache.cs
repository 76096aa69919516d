using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Awards;

/// <summary>
/// Keeps the pictures of a tab until the tab is hidden, so that they need not be loaded again when the player scrolls
/// back. Pictures that could not be loaded are retried once there is a connection.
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

    /// <summary>
    /// Whether <see cref="GetOrLoad"/> is running. It returns the result itself, so the callback is not needed then.
    /// </summary>
    private bool _isInGetOrLoad;

    private Entry[] FailedEntries => [.. _entries.Values.Where(static entry => entry.State == StubCellState.NoWifi)];

    /// <summary>
    /// Returns the picture of an award and its state. If it is not loaded yet, the callback reports its id later.
    /// </summary>
    public (Picture? Picture, StubCellState State) GetOrLoad(AbstractAwardModel award)
    {
        if (!_entries.TryGetValue(award.AwardId, out var entry))
        {
            _entries[award.AwardId] = entry = new(award);
            _isInGetOrLoad = true;
            Load(entry);
            _isInGetOrLoad = false;
        }
        return (entry.Picture, entry.State);
    }

    public void ReleaseAll()
    {
        _tries?.Stop();
        _tries = null;
        foreach (var entry in _entries.Values)
            manager.ReleaseSprite(entry.Picture);
        _entries.Clear();
    }

    private void Load(Entry entry)
    {
        entry.State = StubCellState.Loading;
        manager.GetAwardSpriteAsync(entry.Award, AwardResourceType.Thumbnail, (award, picture) =>
        {
            if (_entries.GetValueOrDefault(award.AwardId) != entry)
            {
                manager.ReleaseSprite(picture); // the award was removed from the cache while its picture was loading
                return;
            }
            entry.Picture = picture;
            entry.State = picture is null ? StubCellState.NoWifi : StubCellState.Off;
            if (picture is null)
                _tries ??= RoutineManager.Instance?.StartCor(RetryFailed());
            if (!_isInGetOrLoad)
                changed(award.AwardId);
        });
    }

    /// <summary>
    /// Retries one failed picture after another, so that a server with problems gets few requests. After the first
    /// success, requests all others at once.
    /// </summary>
    private IEnumerator<Wait> RetryFailed()
    {
        for (var next = 0; FailedEntries is { Length: > 0 } missing; next++)
        {
            yield return Wait.RealSeconds(RetrySeconds);
            if (!ApplicationUtils.IsInternetConnection)
                continue;
            var one = missing[next % missing.Length];
            Load(one);
            yield return Wait.Until(() => one.State != StubCellState.Loading);
            if (one.Picture is null)
                continue;
            foreach (var entry in FailedEntries)
                Load(entry);
        }
        _tries = null;
    }
}
