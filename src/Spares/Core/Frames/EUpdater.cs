using KivoChess.Engine;

namespace KivoChess.Core;

public interface IEUpdate
{
    void EUpdate();
}

/// <summary>Calls objects outside the scene once in each frame, in the order in which they were added.</summary>
public sealed class EUpdater : Component, IFrameHook
{
    private readonly List<IEUpdate> _updates = [];

    public static EUpdater? Instance => SharedComponent.Get<EUpdater>();

    public void Add(IEUpdate obj) => _updates.Add(obj);

    public void Remove(IEUpdate obj) => _updates.Remove(obj);

    /// <summary>Calls all objects. One that is added meanwhile is first called in the next frame.</summary>
    public void OnFrame()
    {
        for (int i = 0, count = _updates.Count; i < count && i < _updates.Count; i++)
            _updates[i].EUpdate();
    }
}
