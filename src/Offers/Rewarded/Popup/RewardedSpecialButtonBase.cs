using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>Requests that the popup locks or unlocks its own two buttons.</summary>
public delegate void SpecialButtonStateRequest(bool needLockAdsButton, bool needLockCancelButton);

/// <summary>Base class for a button with another way to get the reward, such as a payment.</summary>
public abstract class RewardedSpecialButtonBase : Component
{
    public event SpecialButtonStateRequest? RequestFromButton;

    /// <summary>Raised when the player gets the reward.</summary>
    public event Action? RewardedAccepted;

    protected RewardedManager RewardedManager { get; private set; } = null!;
    protected RewardedItem RewardedItem { get; private set; } = null!;
    protected bool IsNoAd { get; private set; }

    public void Show(bool isNoAd, RewardedItem item, RewardedManager rewardedManager)
    {
        IsNoAd = isNoAd;
        RewardedItem = item;
        RewardedManager = rewardedManager;
        OnShow();
    }

    public abstract void OnSubscribe();
    public abstract void OnUnsubscribe();
    public abstract void SetLockState(bool isLocked);

    public virtual void Cancel() { }

    protected abstract void OnShow();

    protected void InvokeRequestLock(bool needLockAdsButton, bool needLockCancelButton) =>
        RequestFromButton?.Invoke(needLockAdsButton, needLockCancelButton);

    protected void InvokeAccepted() => RewardedAccepted?.Invoke();

    protected void InvokeAnalyticAction() => RewardedManager.SendAnalyticsPopupAction(AnalyticsAction.custom_button);
}
