using KivoChess.Engine;
using KivoChess.LiveOps;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>What the game needs to have live events.</summary>
public sealed class LiveOpsFeatureConfig
{
    [Authored] public Asset<WindowsManager> WindowsManagerTemplate;
    [Authored] public Asset<LiveOpsController> ControllerTemplate;
}
