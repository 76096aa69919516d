using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Panels to try out the features with. Whoever starts the game asks for them; players never see them.</summary>
public sealed partial class KivoChessProjectContext
{
    [Authored] private Asset<UiSceneSettingsBase> _testers;

    partial void SetUpTesters()
    {
        if (GameFeatures.Of(World).Panels) Service<MenuScreens>().Add("testers", new TestersMenuScreen(_testers));
    }
}
