using KivoChess.Engine;
using KivoChess.LiveOps;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The templates from which the live events are created.</summary>
public sealed class LiveOpsFeatureConfig
{
    [Authored]
    public Asset<WindowsManager> WindowsManagerTemplate;

    [Authored]
    public Asset<LiveOpsController> ControllerTemplate;
}
