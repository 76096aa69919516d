using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>Base class for the button that starts the video. A reward can have its own button.</summary>
public abstract class RewardedAdButtonBase : Component
{
    protected RewardedManager RewardedManager { get; private set; } = null!;
    protected RewardedItem RewardedItem { get; private set; } = null!;

    /// <summary>Whether the popup was opened because there was no video.</summary>
    protected bool IsNoAd { get; private set; }

    /// <summary>Whether the popup requests a video again by itself when none is available.</summary>
    protected bool IsForceAd { get; private set; }

    protected bool IsFree { get; private set; }

    public virtual void Show(bool isNoAd, bool isForceAd, RewardedItem rewardedItem, RewardedManager rewardedManager)
    {
        IsNoAd = isNoAd;
        IsForceAd = isForceAd;
        RewardedItem = rewardedItem;
        RewardedManager = rewardedManager;
        IsFree = rewardedManager.IsFree;
        ConfigureButton();
    }

    /// <param name="onAdClicked">Called when the player wants to see the video and there is one.</param>
    /// <param name="onTryUsed">Called when the player has waited for a video, but there was none.</param>
    public abstract void Subscribe(Action onAdClicked, Action onTryUsed);
    public abstract void Unsubscribe();

    /// <summary>Stops waiting for a video or for the internet.</summary>
    public abstract void Abort();

    /// <summary>Acts as if the player had pressed the button, but without a sound.</summary>
    public abstract void AutomaticClick();

    /// <summary>Locks the button before the video starts, without changing its look.</summary>
    public abstract void LockAndSetStub();
    public abstract void Lock();
    public abstract void UnlockAndSetActual();

    protected abstract void ConfigureButton();
}
