/*
 * Opens and closes the rating window through the windows manager, which is looked up anew on each
 * use.
 */
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Opens the question about ratings over the current screen.</summary>
public sealed class RateUsUiAdapter : IRateUsUiAdapter
{
    private static WindowsManager Windows => Service<WindowsManager>();

    public void OpenPopup(RateUsWindowSettings settings) =>
        Windows.Open<RateUsWindowController, RateUsWindowSettings>(settings, isPopup: true);

    public void ClosePopup()
    {
        // A call while the window is not open does nothing.
        if (Windows.IsOpened<RateUsWindowController>())
            Windows.Close<RateUsWindowController>();
    }
}
