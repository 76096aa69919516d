/*
 * Builds the popup data for each reason that stops an event from opening, choosing strings and
 * buttons in one switch. Nothing is shown here: the button actions only run when a button invokes
 * them.
 */
using KivoChess.Native;
using KivoChess.Ui;

namespace KivoChess.LiveOps;

public static class LiveOpsUiHelper
{
    /// <summary>
    /// Returns the popup that explains why an event cannot be opened. The game may replace the actions of its buttons.
    /// </summary>
    public static KivoPopupData GetAlertPopupData(
        LiveOpsAlertPopupType alertPopupType,
        IWindowsManager windowsManager,
        IKivoZendesk helpDesk
    )
    {
        var ok = new KivoPopupButtonData("common_ok", () => windowsManager.Back());
        // A value without its own arm throws, so a new member of the enum needs an arm here before
        // it can be passed in.
        return alertPopupType switch
        {
            LiveOpsAlertPopupType.NoInternet => new(
                "um_no_internet_popup_title",
                "um_no_internet_popup_text",
                "no_internet_popup",
                ok
            ),
            LiveOpsAlertPopupType.NoDiskSpace => new(
                "um_storage_full_popup_title",
                "um_storage_full_popup_text",
                "storage_full_popup",
                ok
            ),
            LiveOpsAlertPopupType.SomethingWrong => new(
                "um_smth_wrong_popup_title",
                "um_smth_wrong_popup_text",
                "smth_wrong_popup",
                ok,
                new("um_smth_wrong_popup_button", () =>
                {
                    // The tickets are requested first, and then the same Back call follows as in
                    // the ok button.
                    helpDesk.ShowUserTickets(0);
                    windowsManager.Back();
                })
            ),
            _ => throw new ArgumentOutOfRangeException(nameof(alertPopupType), alertPopupType, null),
        };
    }
}
