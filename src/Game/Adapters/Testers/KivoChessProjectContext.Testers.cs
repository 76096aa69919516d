using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// This part adds panels for testers to the menu, if the game was started with them. Players never see them.
/// </summary>
public sealed partial class KivoChessProjectContext
{
    [Authored]
    private Asset<UiSceneSettingsBase> _testers;

    partial void SetUpTesters()
    {
        if (GameFeatures.Of(World).TesterPanels)
            Service<MenuScreens>().Add("testers", new TestersMenuScreen(_testers));
    }
}
