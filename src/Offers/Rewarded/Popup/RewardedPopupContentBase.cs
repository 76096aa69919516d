/*
 * Fills the middle of the popup with a text, a picture, a picture with a count, or empty space of
 * a set height. The popup copies one of these contents and calls Setup, which stores the reward
 * and lets the subclass fill its parts in ConfigureUi. GetHeight then tells how much room the
 * content needs, and SetRtHeight applies a height.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Offers;

/// <summary>Base class for the part of the popup between title and buttons.</summary>
public abstract class RewardedPopupContentBase : Component
{
    protected RewardedItem RewardedItem { get; private set; } = null!;
    protected RewardedManager RewardedManager { get; private set; } = null!;

    public void Setup(RewardedItem item, RewardedManager manager)
    {
        RewardedItem = item;
        RewardedManager = manager;
        // Has to follow the two assignments, because the overrides read the reward and the
        // manager.
        ConfigureUi();
    }

    public abstract float GetHeight();

    /// <summary>Sets the height. The width is always that of the popup.</summary>
    public void SetRtHeight(float height) => Box.ExtraSize = new(0, height);

    protected virtual void ConfigureUi() { }
}

public sealed class RewardedPopupContentNoAds : RewardedPopupContentBase
{
    [Authored]
    private float _height = 134;

    public override float GetHeight() => _height;
}

public class RewardedPopupContentSprite : RewardedPopupContentBase
{
    [Authored]
    private Image _icon = null!;

    [Authored]
    private float _height = 189;

    public override float GetHeight() => _height;

    protected override void ConfigureUi()
    {
        // A reward without a picture clears the one in the template, so that no unrelated picture
        // is shown.
        _icon.Picture = RewardedItem.Sprite.IsSet ? RewardedItem.Sprite.Value : null;
        _icon.FitToPicture();
    }
}

/// <summary>Shows a picture with the number of rewards.</summary>
public sealed class RewardedPopupContentSpriteCounted : RewardedPopupContentSprite
{
    [Authored]
    private Label _counterText = null!;

    protected override void ConfigureUi()
    {
        _counterText.Text = RewardedManager.GetTextLocalized(
            RewardedLocalizationKeys.rewarded_rewards_count_mask,
            RewardedItem.CountRewards
        );
        // The base method sets the picture; without this call only the count would be filled in.
        base.ConfigureUi();
    }
}

public sealed class RewardedPopupContentText : RewardedPopupContentBase
{
    [Authored]
    private LocalizedRichTextField _text = null!;

    [Authored]
    private float _offsetTop;

    [Authored]
    private float _offsetBottom;

    public override float GetHeight()
    {
        // Starts the text field now, so that the label is measured with its text. Call this after
        // Setup, which chooses the text. A label of 60 with offsets of 10 and 20 gives a height of
        // 90.
        _text.StartNow();
        return _text.Node.Get<Label>()!.PreferredHeight + _offsetTop + _offsetBottom;
    }

    protected override void ConfigureUi() => _text.KeyProperty = RewardedItem.DescriptionLocalizationKey;
}
