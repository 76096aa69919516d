using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>One reward that players can get for a video, and how it is offered.</summary>
public sealed class RewardedItem
{
    public const int NeverFree = -1;

    [Authored] public string Key { get; set; } = "";

    /// <summary>What the advertisers call the place.</summary>
    [Authored] public string Placement { get; set; } = "";

    /// <summary>
    /// The failed try at which the player gets the reward without a video. 1 gives it at once where no popup is open; a popup
    /// counts how often the player has waited in vain.
    /// </summary>
    [Authored] public int FreeAfter { get; set; } = NeverFree;

    [Authored] public int CountRewards { get; set; } = 1;

    /// <summary>Asks first. Otherwise the video begins at once.</summary>
    [Authored] public bool ShowPopup { get; set; }

    [Authored] public bool IsCustomContent { get; set; }
    [Authored] public Asset<RewardedPopupContentBase> CustomContent { get; set; }

    /// <summary>The popup shows <see cref="Sprite"/> in place of a description.</summary>
    [Authored] public bool IsGraphicPopup { get; set; }

    /// <summary>With the count on the picture.</summary>
    [Authored] public bool WithCounter { get; set; }

    [Authored] public Asset<Picture> Sprite { get; set; }
    [Authored] public string DescriptionLocalizationKey { get; set; } = "";
    [Authored] public string TitleKey { get; set; } = "";

    /// <summary>Another way to the reward, beside the video.</summary>
    [Authored] public Asset<RewardedSpecialButtonBase> SpecialButton { get; set; }
    [Authored] public int SpecialCountReward { get; set; }
    [Authored] public int SpecialPrice { get; set; }

    [Authored] public bool IsCustomAdButton { get; set; }
    [Authored] public Asset<RewardedAdButtonBase> CustomOkAdButton { get; set; }
    [Authored] public string ButtonOkKey { get; set; } = "";

    [Authored] public bool IsCustomCancelButton { get; set; }
    [Authored] public Asset<RewardedCancelButton> CustomCancelButton { get; set; }
    [Authored] public string ButtonCancelKey { get; set; } = "";
}

/// <summary>All rewards, and how long a player waits for a video before it counts as failed.</summary>
public sealed class RewardedManagerSettings
{
    [Authored] private int _waitSeconds = 7;
    [Authored] private List<RewardedItem> _rewardedItems = [];

    public int WaitSeconds => _waitSeconds;
    public IReadOnlyList<RewardedItem> RewardedItems => _rewardedItems;

    public RewardedItem? GetItemByKey(string key) => _rewardedItems.Find(item => item.Key == key);
}
