using KivoChess.Engine;

namespace KivoChess.Offers;

/// <summary>A reward that players can get for a video, with the settings of its offer.</summary>
public sealed class RewardedItem
{
    public const int NeverFree = -1;

    [Authored]
    public string Key { get; set; } = "";

    /// <summary>Name of the ad placement.</summary>
    [Authored]
    public string Placement { get; set; } = "";

    /// <summary>
    /// Number of failed tries after which the player gets the reward without a video. 1 gives it immediately if no
    /// popup is open. In a popup, each unsuccessful wait is a failed try.
    /// </summary>
    [Authored]
    public int FreeAfter { get; set; } = NeverFree;

    [Authored]
    public int CountRewards { get; set; } = 1;

    /// <summary>Whether to ask the player first. Otherwise the video starts immediately.</summary>
    [Authored]
    public bool ShowPopup { get; set; }

    [Authored]
    public bool IsCustomContent { get; set; }

    [Authored]
    public Asset<RewardedPopupContentBase> CustomContent { get; set; }

    /// <summary>Whether the popup shows <see cref="Sprite"/> instead of a description.</summary>
    [Authored]
    public bool IsGraphicPopup { get; set; }

    /// <summary>Whether the picture also shows the number of rewards.</summary>
    [Authored]
    public bool WithCounter { get; set; }

    [Authored]
    public Asset<Picture> Sprite { get; set; }

    [Authored]
    public string DescriptionLocalizationKey { get; set; } = "";

    [Authored]
    public string TitleKey { get; set; } = "";

    /// <summary>Button for another way to get the reward, besides the video.</summary>
    [Authored]
    public Asset<RewardedSpecialButtonBase> SpecialButton { get; set; }

    [Authored]
    public int SpecialCountReward { get; set; }

    [Authored]
    public int SpecialPrice { get; set; }

    [Authored]
    public bool IsCustomAdButton { get; set; }

    [Authored]
    public Asset<RewardedAdButtonBase> CustomOkAdButton { get; set; }

    [Authored]
    public string ButtonOkKey { get; set; } = "";

    [Authored]
    public bool IsCustomCancelButton { get; set; }

    [Authored]
    public Asset<RewardedCancelButton> CustomCancelButton { get; set; }

    [Authored]
    public string ButtonCancelKey { get; set; } = "";
}

/// <summary>All rewards, and the number of seconds to wait for a video before the try has failed.</summary>
public sealed class RewardedManagerSettings
{
    [Authored]
    private int _waitSeconds = 7;

    [Authored]
    private List<RewardedItem> _rewardedItems = [];

    public int WaitSeconds => _waitSeconds;
    public IReadOnlyList<RewardedItem> RewardedItems => _rewardedItems;

    public RewardedItem? GetItemByKey(string key) => _rewardedItems.Find(item => item.Key == key);
}
