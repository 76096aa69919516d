using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>Tells the popup which of its own two buttons must rest.</summary>
public delegate void SpecialButtonStateRequest(bool needLockAdsButton, bool needLockCancelButton);

/// <summary>Another way to the reward, such as paying for it. Who brings one derives it from this.</summary>
public abstract class RewardedSpecialButtonBase : Component
{
    public event SpecialButtonStateRequest? RequestFromButton;

    /// <summary>The player gets the reward.</summary>
    public event Action? RewardedAccepted;

    protected RewardedManager RewardedManager { get; private set; } = null!;
    protected RewardedItem RewardedItem { get; private set; } = null!;
    protected bool IsNoAd { get; private set; }

    public void Show(bool isNoAd, RewardedItem item, RewardedManager rewardedManager)
    {
        (IsNoAd, RewardedItem, RewardedManager) = (isNoAd, item, rewardedManager);
        OnShow();
    }

    public abstract void OnSubscribe();
    public abstract void OnUnsubscribe();
    public abstract void SetLockState(bool isLocked);
    public virtual void Cancel() { }

    protected abstract void OnShow();

    protected void InvokeRequestLock(bool needLockAdsButton, bool needLockCancelButton) => RequestFromButton?.Invoke(needLockAdsButton, needLockCancelButton);
    protected void InvokeAccepted() => RewardedAccepted?.Invoke();
    protected void InvokeAnalyticAction() => RewardedManager.SendAnalyticsPopupAction(AnalyticsAction.custom_button);
}
