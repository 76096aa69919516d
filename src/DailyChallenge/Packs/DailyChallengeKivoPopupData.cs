using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>A popup that explains why a day cannot be played, and the reason for reports.</summary>
public sealed record DailyChallengeKivoPopupData(KivoPopupData Popup, PopupReason Reason);

/// <summary>Creates the popups. The app adds the actions of their buttons.</summary>
public static class DailyChallengeKivoPopupDataProvider
{
    public static DailyChallengeKivoPopupData GetTimeErrorPopupData() =>
        Create("um_date_and_time_popup", "dc_wrong_time", null, PopupReason.incorrect_date);

    public static DailyChallengeKivoPopupData GetNoInternetPopupData() =>
        Create("dc_no_internet_popup", "dc_no_internet", null, PopupReason.no_internet);

    public static DailyChallengeKivoPopupData GetSmthWrongPopupData() =>
        Create("dc_smth_wrong_popup", "dc_download_error", "um_smth_wrong_popup_button", PopupReason.no_content);

    private static DailyChallengeKivoPopupData Create(
        string texts,
        string screenId,
        string? secondButton,
        PopupReason reason
    ) =>
        new(
            new(
                texts + "_title",
                texts + "_text",
                screenId,
                new("dc_tutorial_ok", null),
                secondButton is null ? null : new(secondButton, null)
            ),
            reason
        );
}
