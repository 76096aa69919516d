/*
 * Lets the player turn the offer down. The popup calls Show to hand over the reward and set the
 * text, then Subscribe to receive the press. A press requests the click sound, reports the close
 * action and only then runs the callback. Derived buttons can replace the text, the reaction to a
 * press or the extra step in OnShow.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>The button that declines the reward. A reward can have its own button.</summary>
public class RewardedCancelButton : Component
{
    [Authored]
    private Button _button = null!;

    [Authored]
    private LocalizedRichTextField _text = null!;
    private Action? _clickCallback;

    protected RewardedManager RewardedManager { get; private set; } = null!;
    protected RewardedItem RewardedItem { get; private set; } = null!;
    protected bool IsNoAd { get; private set; }

    public void Show(bool isNoAd, RewardedItem rewardedItem, RewardedManager rewardedManager)
    {
        IsNoAd = isNoAd;
        RewardedItem = rewardedItem;
        RewardedManager = rewardedManager;
        // Runs after the properties are set, because ConfigureText reads them. OnShow comes last,
        // so an override there finds the text key already chosen.
        ConfigureText();
        OnShow();
    }

    public virtual void Subscribe(Action onClick)
    {
        _clickCallback = onClick;
        _button.Clicked += OnClick;
    }

    public virtual void Unsubscribe()
    {
        _clickCallback = null;
        _button.Clicked -= OnClick;
    }

    public virtual void SetInteractable(bool isInteractable) => _button.Interactable = isInteractable;

    protected virtual void OnShow() { }

    protected virtual void ConfigureText() =>
        _text.KeyProperty = IsNoAd
            ? nameof(RewardedLocalizationKeys.noads_cancel_button)
            : RewardedItem.ButtonCancelKey;

    protected virtual void OnClick()
    {
        RewardedManager.InvokeSoundRequested(SoundPlacement.click);
        RewardedManager.SendAnalyticsPopupAction(AnalyticsAction.close);
        // Comes last because the popup's handler closes the offer. After Unsubscribe the callback
        // is null and nothing is called.
        _clickCallback?.Invoke();
    }
}
