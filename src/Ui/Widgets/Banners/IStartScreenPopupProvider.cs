namespace KivoChess.Ui;

/// <summary>
/// Tells the player on the menu of something that has happened: an event has ended, a medal waits. The menu asks one after the other, in
/// the order of its entries, and never shows two at a time.
/// </summary>
public interface IStartScreenPopupProvider
{
    /// <summary>Set by the menu. To be called when there is something to tell while the menu stands.</summary>
    Action<IStartScreenPopupProvider>? RequestToShowPopup { get; set; }

    bool IsNeedToShowPopup();

    /// <param name="onClose">Must come when the popup has gone: the next one waits for it.</param>
    /// <returns>False if there was nothing to show after all; then <paramref name="onClose"/> never comes.</returns>
    bool ShowPopup(Action? onClose);
}
