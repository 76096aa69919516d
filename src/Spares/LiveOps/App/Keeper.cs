using KivoChess.Engine;

namespace KivoChess.LiveOps;

/// <summary>Lets what it sits on outlive the scene.</summary>
public sealed class Keeper : Component
{
    [Authored] private bool _keep;

    protected override void OnCreated()
    {
        if (_keep) Node.KeepAcrossScenes();
    }
}
