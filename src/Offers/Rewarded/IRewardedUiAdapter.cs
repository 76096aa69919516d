using KivoChess.Native;

namespace KivoChess.Offers;

/// <summary>Shows the popup among the app's own windows.</summary>
public interface IRewardedUiAdapter
{
    void OpenPopup(RewardedPopupVcSettings settings);
    void PopupClose();

    /// <summary>The player wants to go back.</summary>
    void PopupBack();
}

public sealed record RewardedPopupVcSettings(Action CloseAction, Action BackAction);

public sealed record RewardedManagerSetup(AdsManager Ads, IConfigController ConfigController, IRewardedUiAdapter UiAdapter);
