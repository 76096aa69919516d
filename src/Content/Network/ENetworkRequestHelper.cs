using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Updates <see cref="ENetwork"/> in every frame.</summary>
internal sealed class ENetworkRequestHelper : Component, IFrameHook
{
    public event Action? OnUpdate;

    public void OnFrame() => OnUpdate?.Invoke();
}
