/*
 * Checks what a RewardedManager tells the code that asks for a reward. Ask requests "undo" and
 * turns each callback into a short text in _heard, where OpenPopup also notes popups, so their
 * common order can be compared. Heard returns these texts and clears them. The constructor
 * prepares ads, settings and an available video, so a test changes only what differs from that.
 */
using KivoChess.Native;

namespace KivoChess.Offers.Tests;

/// <summary>What whoever asks for a reward hears, and what is reported, where no popup comes in between.</summary>
public sealed class Rewards : IRewardedUiAdapter, IDisposable
{
    private readonly Phone _phone = new();
    /// <summary>
    /// Handed over in the constructor and changed by tests afterwards, so the manager has to work
    /// with this very object.
    /// </summary>
    private readonly RewardedItem _item = new() { Key = "undo", Placement = "hint", CountRewards = 3, FreeAfter = 2 };
    private readonly RewardedManager _manager = new();
    private readonly List<string> _heard = [];
    private int _rewards;

    public Rewards()
    {
        var ads = new AdsManager();
        ads.Initialize();
        // Gives the messages of the ads service a frame to arrive before rewarded videos are
        // enabled.
        _phone.Run.Frames(1);
        ads.IsRewardedEnable = true;
        var settings = new RewardedManagerSettings();
        ((List<RewardedItem>)settings.RewardedItems).Add(_item);
        // The test object is passed as the adapter, which is how popups end up in OpenPopup below.
        _manager.Init(new(ads, _phone.Config, this), settings);
        _phone.HasVideo = true;
        _phone.Hear();
    }

    public void Dispose() => _phone.Dispose();

    [Theory]
    [InlineData("shown completed closed", "ShownAd, CompletedAd 3, ClosedAd, FinallyDone", 1)]
    [InlineData("shown completed completed closed closed", "ShownAd, CompletedAd 3, ClosedAd, FinallyDone", 1)]
    [InlineData("shown completed noads", "ShownAd, CompletedAd 3, ClosedAd, FinallyDone", 1)]
    [InlineData("cached shown clicked closed", "ShownAd, ClosedAd, FinallyDone", 0)]
    public void A_video_leads_to_one_reward_at_most_and_to_one_end(string states, string heard, int state)
    {
        // The request must come first, since the states belong to an offer in progress. Only rows
        // with "completed" give 3 and state 1; a clicked and closed video gives state 0.
        Ask();
        _phone.Video(states.Split(' '));
        Assert.Equal(heard, Heard());
        Assert.Equal([$$"""rewarded_popup_status {"placement":"hint","type":"no_popup","state":{{state}},"attempt":1}"""], _phone.Hear());
    }

    [Fact]
    public void A_video_whose_end_was_never_told_does_not_make_the_next_one_count_twice()
    {
        Ask();
        _phone.Video("shown", "completed");
        Ask();
        _phone.Video("shown", "completed", "closed");
        // Each of the two requests earns 3, even though the first never heard "closed".
        Assert.Equal(6, _rewards);
    }

    [Theory]
    [InlineData(1, "CompletedAd 3 free-after, FinallyDone")]
    [InlineData(0, "popup no_ads")]
    [InlineData(3, "popup no_ads")]
    [InlineData(RewardedItem.NeverFree, "popup no_ads")]
    public void Without_a_video_the_reward_is_free_at_once_or_the_player_waits(int freeAfter, string heard)
    {
        (_item.FreeAfter, _phone.HasVideo) = (freeAfter, false);
        // This is the first attempt, so only a limit of 1 makes it free.
        Ask();
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void A_free_key_needs_no_video()
    {
        _phone.HasVideo = false;
        _manager.SetFreeStatus("undo", true);
        Ask();
        Assert.Equal("CompletedAd 3 free-key, ClosedAd, FinallyDone", Heard());
        // Taking the free key back makes the same request depend on a video again, and there is
        // none.
        _manager.SetFreeStatus("undo", false);
        Ask();
        Assert.Equal("popup no_ads", Heard());
    }

    [Fact]
    public void A_reward_that_nobody_knows_is_an_error_and_nothing_else()
    {
        // Asks directly in order to see the problem text, which Ask leaves out.
        _manager.GetReward("redo", (state, _, problem, _) => _heard.Add($"{state} {problem}"));
        Assert.Equal("Error {\"Code\": 10004,\"Message\":\"[Rewarded] reward key \"redo\" not exist in settings\"}", Heard());
    }

    [Fact]
    public void A_popup_that_cannot_open_ends_the_offer()
    {
        // The error has to be expected before Ask triggers it.
        _phone.Run.Expect("no window");
        (_item.ShowPopup, _item.TitleKey) = (true, "broken");
        // ShowPopup leads to the popup although a video is available. OpenPopup throws for the key
        // "broken", and the offer must still end once.
        Ask();
        Assert.Equal("FinallyDone", Heard());
    }

    [Fact]
    public void An_aborted_offer_is_silent()
    {
        Ask();
        // Comes between the request and the first state, so none of the three states may reach the
        // callback.
        _manager.Abort();
        _phone.Video("shown", "completed", "closed");
        Assert.Equal("", Heard());
    }

    void IRewardedUiAdapter.OpenPopup(RewardedPopupVcSettings settings)
    {
        // Throws before anything is noted, so a failed popup leaves no text in _heard.
        if (_item.TitleKey == "broken") throw new InvalidOperationException("no window");
        _heard.Add($"popup {_manager.Reason}");
    }

    void IRewardedUiAdapter.PopupClose() { }
    void IRewardedUiAdapter.PopupBack() { }

    private void Ask() => _manager.GetReward("undo", (state, count, _, why) =>
    {
        // Adds the count of every callback; states without a reward add 0. Unlike _heard, the sum
        // is never cleared.
        _rewards += count;
        // A completed video gives "CompletedAd 3", and a free one adds the reason, as in
        // "CompletedAd 3 free-key". The reason may be null.
        _heard.Add(state + (count > 0 ? $" {count}" : "") + (why is { IsFreeKey: true } ? " free-key" : "") + (why is { IsFreeAfter: true } ? " free-after" : ""));
    });

    private string Heard()
    {
        // Joined before the list is cleared; without entries the result is an empty string.
        var heard = string.Join(", ", _heard);
        _heard.Clear();
        return heard;
    }
}
