using KivoChess.DailyChallenge;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The calendar behind its tab below the menu.</summary>
public sealed class DailyChallengeMenuScreen(DailyChallengeController controller) : IMenuScreen
{
    public bool IsOffered => controller.IsInitialized;

    /// <summary>The feature is there from the start or never.</summary>
    public event Action? Changed { add { } remove { } }

    public void Open(IMenu menu) => menu.Leave(() => controller.OpenCalendar(ShowCalendarPlacement.start_screen, resetSelectedMonth: true));
}
