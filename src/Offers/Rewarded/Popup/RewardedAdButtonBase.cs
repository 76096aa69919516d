using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>The button that leads to the video. A reward may bring its own.</summary>
public abstract class RewardedAdButtonBase : Component
{
    protected RewardedManager RewardedManager { get; private set; } = null!;
    protected RewardedItem RewardedItem { get; private set; } = null!;

    /// <summary>The popup was opened because there was no video.</summary>
    protected bool IsNoAd { get; private set; }

    /// <summary>The popup tries again by itself.</summary>
    protected bool IsForceAd { get; private set; }

    protected bool IsFree { get; private set; }

    public virtual void Show(bool isNoAd, bool isForceAd, RewardedItem rewardedItem, RewardedManager rewardedManager)
    {
        (IsNoAd, IsForceAd, RewardedItem, RewardedManager, IsFree) = (isNoAd, isForceAd, rewardedItem, rewardedManager, rewardedManager.IsFree);
        ConfigureButton();
    }

    /// <param name="onAdClicked">The player wants the video, and there is one.</param>
    /// <param name="onTryUsed">The player has waited for one in vain.</param>
    public abstract void Subscribe(Action onAdClicked, Action onTryUsed);
    public abstract void Unsubscribe();

    /// <summary>Stops waiting.</summary>
    public abstract void Abort();

    /// <summary>As if the player had pressed it, but without a sound.</summary>
    public abstract void AutomaticClick();

    /// <summary>Looks ready, but cannot be pressed: the video is on its way.</summary>
    public abstract void LockAndSetStub();
    public abstract void Lock();
    public abstract void UnlockAndSetActual();

    protected abstract void ConfigureButton();
}
