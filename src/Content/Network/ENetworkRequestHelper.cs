using KivoChess.Engine;

namespace KivoChess.Content;

/// <summary>Drives <see cref="ENetwork"/>, once a frame.</summary>
internal sealed class ENetworkRequestHelper : Component, IFrameHook
{
    public event Action? OnUpdate;

    public void OnFrame() => OnUpdate?.Invoke();
}
