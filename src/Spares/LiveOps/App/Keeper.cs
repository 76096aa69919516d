using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Keeps its node when the scene changes.</summary>
public sealed class Keeper : Component
{
    [Authored]
    private bool _keep;

    protected override void OnCreated()
    {
        if (_keep)
            Node.KeepAcrossScenes();
    }
}
