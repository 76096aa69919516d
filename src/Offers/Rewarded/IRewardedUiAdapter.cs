using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Shows the popup as one of the game's windows.</summary>
public interface IRewardedUiAdapter
{
    void OpenPopup(RewardedPopupVcSettings settings);
    void PopupClose();

    /// <summary>Called when the player wants to go back.</summary>
    void PopupBack();
}

public sealed record RewardedPopupVcSettings(Action CloseAction, Action BackAction);

public sealed record RewardedManagerSetup(
    AdsManager Ads,
    IConfigController ConfigController,
    IRewardedUiAdapter UiAdapter
);
