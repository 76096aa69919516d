using KivoChess.Native;
using KivoChess.Offers;
using KivoChess.Ui;

namespace KivoChess.Game;

/// <summary>Offers rewards for watching videos.</summary>
public sealed class KivoChessRewardedWrapper(
    KivoChessAdsManager adsManager,
    RewardedManagerSettings settings,
    IConfigController configController
)
{
    public RewardedManager Manager { get; } = new();

    /// <summary>Called once, right after the constructor.</summary>
    public void InitializeRewardedManager() =>
        Manager.Init(new(adsManager, configController, new RewardedUiAdapter()), settings);

    public void GetReward(string rewardKey, RewardCallback callback) => Manager.GetReward(rewardKey, callback);
}

/// <summary>Opens the offer of a reward over the current screen.</summary>
public sealed class RewardedUiAdapter : IRewardedUiAdapter
{
    private static WindowsManager Windows => Service<WindowsManager>();

    public void OpenPopup(RewardedPopupVcSettings settings) =>
        Windows.Open<RewardedPopupVc, RewardedPopupVcSettings>(settings, isPopup: true);

    public void PopupClose() => Windows.Close<RewardedPopupVc>();

    /// <summary>Does nothing, because the player has to answer the offer.</summary>
    public void PopupBack() { }
}
