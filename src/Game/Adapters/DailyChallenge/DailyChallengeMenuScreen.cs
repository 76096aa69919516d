using KivoChess.DailyChallenge;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Opens the calendar from its tab below the menu.</summary>
public sealed class DailyChallengeMenuScreen(DailyChallengeController controller) : IMenuScreen
{
    public bool IsOffered => controller.IsInitialized;

    /// <summary>Never raised, because the daily challenge cannot appear or disappear while the game runs.</summary>
    public event Action? Changed
    {
        add { }
        remove { }
    }

    public void Open(IMenu menu) =>
        menu.CloseMenu(() => controller.OpenCalendar(ShowCalendarPlacement.start_screen, resetSelectedMonth: true));
}
