using KivoChess.Ui;

namespace KivoChess.Game;

// What the menu asks of the large features, which do not exist yet. Their banners stand on the containers in the menu's template.

public interface IDailyChallenge
{
    void OpenCalendar();
}

public interface IDailyChallengeBanner
{
    /// <param name="closeWindows">Clears the way for the feature's own screens.</param>
    void Subscribe(Action closeWindows, IWindowsManager manager);
    void Unsubscribe();
    void OnInitialize();
    void Show();
    void Hide();
}

public interface ILiveOpsBanner
{
    bool IsBannerActive { get; }

    /// <summary>Another one after every <see cref="Initialize"/>.</summary>
    IStartScreenPopupProvider StartScreenPopupProvider { get; }
    void Initialize(IBannerAnimation? animation = null);
    void Show();
    void Hide();
    void Subscribe();
    void Unsubscribe();
}

/// <summary>Tells the player of an event that has ended.</summary>
public interface IStartScreenPopupProvider
{
    /// <summary>Called when that happens while the menu is open.</summary>
    Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }
    bool IsNeedToShowPopup();
    void ShowPopup(Action? onClose);
}

public interface IAwards
{
    event Action? UnwatchedCountChanged;
    int GetTotalUnwatched();
    void OpenScreen(IWindowsManager manager);
}
