namespace KivoChess.Ui;

/// <summary>
/// Shows a popup on the menu about something that has happened, such as the end of an event or a new medal. The menu
/// never shows two popups at a time.
/// </summary>
public interface IStartScreenPopupProvider
{
    /// <summary>Set by the menu. The feature calls it if it needs to show a popup while the menu is open.</summary>
    Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }

    bool IsNeedToShowPopup();

    /// <param name="onClose">Has to be called after the popup has closed, because the next popup waits for it.</param>
    /// <returns>False if there was nothing to show. Then <paramref name="onClose"/> is not called.</returns>
    bool ShowPopup(Action? onClose);
}
