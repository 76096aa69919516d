using KivoChess.Native;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>The app's rewards for videos.</summary>
public sealed class KivoChessRewardedWrapper(KivoChessAdsManager adsManager, RewardedManagerSettings settings, IConfigController configController)
{
    public RewardedManager Manager { get; } = new();

    /// <summary>Once, right after the wrapper was made.</summary>
    public void InitializeRewardedManager() => Manager.Init(new(adsManager, configController, new RewardedUiAdapter()), settings);

    public void GetReward(string rewardKey, RewardCallback callback) => Manager.GetReward(rewardKey, callback);
}

/// <summary>Opens the offer over the screen that the player sees.</summary>
public sealed class RewardedUiAdapter : IRewardedUiAdapter
{
    private static WindowsManager Windows => Service<WindowsManager>();

    public void OpenPopup(RewardedPopupVcSettings settings) => Windows.Open<RewardedPopupVc, RewardedPopupVcSettings>(settings, isPopup: true);
    public void PopupClose() => Windows.Close<RewardedPopupVc>();

    /// <summary>The offer wants an answer.</summary>
    public void PopupBack() { }
}
