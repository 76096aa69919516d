/*
 * Writes the item's special price and reward count on a label and, while subscribed, turns a tap
 * directly into an accepted reward.
 */
using System.Globalization;
using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>Sample for a special button. It shows a price and accepts a tap as the payment.</summary>
public sealed class RewardedSpecialButtonSample : RewardedSpecialButtonBase
{
    [Authored]
    private Button _button = null!;

    [Authored]
    private Label _text = null!;

    public override void OnSubscribe() => _button.Clicked += OnClick;

    public override void OnUnsubscribe() => _button.Clicked -= OnClick;

    public override void SetLockState(bool isLocked) => _button.Interactable = !isLocked;

    /// <summary>
    /// Show stores RewardedItem before it calls this method.
    /// </summary>
    protected override void OnShow() =>
        _text.Text = string.Create(
            CultureInfo.InvariantCulture,
            $"Price: {RewardedItem.SpecialPrice} for {RewardedItem.SpecialCountReward}"
        );

    private void OnClick()
    {
        // The tap is reported first, because InvokeAccepted runs its listeners before it returns.
        InvokeAnalyticAction();
        InvokeAccepted();
    }
}
