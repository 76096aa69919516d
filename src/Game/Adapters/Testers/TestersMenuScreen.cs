using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>
/// Opens the panels for testers from a button on the menu. Their templates are loaded when they open for the first
/// time.
/// </summary>
public sealed class TestersMenuScreen(Asset<UiSceneSettingsBase> windows) : IMenuScreen
{
    public event Action? Changed
    {
        add { }
        remove { }
    }

    public bool IsOffered => true;

    public void Open(IMenu menu)
    {
        menu.Windows.AddUiSceneSettings(windows.Value);
        menu.Windows.Open<TestersScreenVc>(SheetOrPage.OpenTransition, SheetOrPage.IsSheet);
    }
}
