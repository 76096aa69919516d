/*
 * In each frame with a non-empty list, OnFrame starts a routine that waits for the end of the
 * frame and then calls the listed objects in order.
 */
using KivoChess.Engine;

namespace KivoChess.Core;

public interface IEFrameEndUpdate
{
    void EFrameEndUpdate();
}

/// <summary>Calls objects outside the scene after each frame has been drawn.</summary>
public sealed class EFrameEndUpdater : Component, IFrameHook
{
    private readonly List<IEFrameEndUpdate> _frameEndUpdates = [];

    public static EFrameEndUpdater? Instance => SharedComponent.Get<EFrameEndUpdater>();

    public void Remove(IEFrameEndUpdate obj) => _frameEndUpdates.Remove(obj);

    public void OnFrame()
    {
        if (_frameEndUpdates.Count > 0)
            Start(CallAll());
    }

    private IEnumerator<Wait> CallAll()
    {
        yield return Wait.EndOfFrame;
        // The second check keeps the index in range if a call removes objects: with 3 objects and
        // one removed, the loop ends before index 2.
        for (int i = 0, count = _frameEndUpdates.Count; i < count && i < _frameEndUpdates.Count; i++)
            _frameEndUpdates[i].EFrameEndUpdate();
    }
}
