/*
 * Drives a RewardedManager without a real ad or window. RequestReward asks for the item "undo",
 * the phone reports the states of the video, and the manager's callback writes each state as text
 * to _reportedStates. Popups are written to the same list by OpenPopup, so one string shows the
 * order of everything that happened. Analytics are checked separately through the phone's calls.
 */
using KivoChess.Native;

namespace KivoChess.Offers.Tests;

/// <summary>Tests which states and analytics are reported for rewards without a popup.</summary>
public sealed class RewardedManagerTests : IRewardedUiAdapter, IDisposable
{
    private readonly Phone _phone = new();
    /// <summary>
    /// Tests change this object after Init and rely on the manager seeing the change, so the
    /// settings must hold this same instance.
    /// </summary>
    private readonly RewardedItem _item = new()
    {
        Key = "undo",
        Placement = "hint",
        CountRewards = 3,
        FreeAfter = 2,
    };
    private readonly RewardedManager _manager = new();
    private readonly List<string> _reportedStates = [];
    private int _rewards;

    public RewardedManagerTests()
    {
        var ads = new AdsManager();
        ads.Initialize();
        // The phone answers AdsInit with a message that is received only during a frame.
        _phone.Run.Frames(1);
        ads.IsRewardedEnable = true;
        var settings = new RewardedManagerSettings();
        ((List<RewardedItem>)settings.RewardedItems).Add(_item);
        _manager.Init(new(ads, _phone.Config, this), settings);
        _phone.HasVideo = true;
        // Removes calls made during the preparation, because tests compare the complete list.
        _phone.TakeCalls();
    }

    public void Dispose() => _phone.Dispose();

    [Theory]
    [InlineData("shown completed closed", "ShownAd, CompletedAd 3, ClosedAd, FinallyDone", 1)]
    [InlineData("shown completed completed closed closed", "ShownAd, CompletedAd 3, ClosedAd, FinallyDone", 1)]
    [InlineData("shown completed noads", "ShownAd, CompletedAd 3, ClosedAd, FinallyDone", 1)]
    [InlineData("cached shown clicked closed", "ShownAd, ClosedAd, FinallyDone", 0)]
    public void A_video_gives_at_most_one_reward_and_the_offer_ends_once(string states, string heard, int state)
    {
        // Repeated states add nothing, and "noads" after a completed video ends the offer like
        // "closed". The reported state is 1 with a reward and 0 without.
        RequestReward();
        _phone.ReportVideoStates(states.Split(' '));
        Assert.Equal(heard, TakeReportedStates());
        Assert.Equal(
            [$$"""rewarded_popup_status {"placement":"hint","type":"no_popup","state":{{state}},"attempt":1}"""],
            _phone.TakeCalls()
        );
    }

    [Fact]
    public void A_video_without_a_reported_end_does_not_double_the_next_reward()
    {
        RequestReward();
        _phone.ReportVideoStates("shown", "completed");
        RequestReward();
        _phone.ReportVideoStates("shown", "completed", "closed");
        // Two rewards of 3. If the first request still listened, the second video would pay it
        // again and give 9.
        Assert.Equal(6, _rewards);
    }

    [Theory]
    [InlineData(1, "CompletedAd 3 free-after, FinallyDone")]
    [InlineData(0, "popup no_ads")]
    [InlineData(3, "popup no_ads")]
    [InlineData(RewardedItem.NeverFree, "popup no_ads")]
    public void Without_a_video_the_reward_is_free_at_once_or_the_player_waits(int freeAfter, string heard)
    {
        // On the first request without a video, 1 is reached at once and gives the reward. With 3
        // it is too early, and 0 gives nothing free.
        _item.FreeAfter = freeAfter;
        _phone.HasVideo = false;
        RequestReward();
        Assert.Equal(heard, TakeReportedStates());
    }

    [Fact]
    public void A_free_reward_needs_no_video()
    {
        _phone.HasVideo = false;
        _manager.SetFreeStatus("undo", true);
        RequestReward();
        // A free key also reports ClosedAd although no video was shown, unlike a reward that is
        // free after failed attempts.
        Assert.Equal("CompletedAd 3 free-key, ClosedAd, FinallyDone", TakeReportedStates());
        _manager.SetFreeStatus("undo", false);
        RequestReward();
        Assert.Equal("popup no_ads", TakeReportedStates());
    }

    [Fact]
    public void An_unknown_reward_only_reports_an_error()
    {
        // Uses its own callback, because RequestReward ignores the problem text. No FinallyDone
        // follows the error.
        _manager.GetReward("redo", (state, _, problem, _) => _reportedStates.Add($"{state} {problem}"));
        Assert.Equal(
            "Error {\"Code\": 10004,\"Message\":\"[Rewarded] reward key \"redo\" not exist in settings\"}",
            TakeReportedStates()
        );
    }

    [Fact]
    public void A_popup_that_cannot_open_ends_the_offer()
    {
        // Must be announced before the request, during which OpenPopup throws this error.
        _phone.Run.ExpectError("no window");
        _item.ShowPopup = true;
        _item.TitleKey = "broken";
        RequestReward();
        Assert.Equal("FinallyDone", TakeReportedStates());
    }

    [Fact]
    public void An_aborted_offer_reports_nothing()
    {
        RequestReward();
        // The video has been requested but has not reported anything yet, so even ShownAd must not
        // be heard.
        _manager.Abort();
        _phone.ReportVideoStates("shown", "completed", "closed");
        Assert.Equal("", TakeReportedStates());
    }

    void IRewardedUiAdapter.OpenPopup(RewardedPopupVcSettings settings)
    {
        if (_item.TitleKey == "broken")
            throw new InvalidOperationException("no window");
        _reportedStates.Add($"popup {_manager.Reason}");
    }

    void IRewardedUiAdapter.PopupClose() { }

    void IRewardedUiAdapter.PopupBack() { }

    private void RequestReward() => _manager.GetReward("undo", (state, count, _, why) =>
        {
            // The sum runs over the whole test and is not reset by TakeReportedStates.
            _rewards += count;
            _reportedStates.Add(
                state
                    + (count > 0 ? $" {count}" : "")
                    + (why is { IsFreeKey: true } ? " free-key" : "")
                    + (why is { IsFreeAfter: true } ? " free-after" : "")
            );
        });

    /// <summary>
    /// Empties the list, so a second call returns only what came after the first, or an empty
    /// string.
    /// </summary>
    private string TakeReportedStates()
    {
        var heard = string.Join(", ", _reportedStates);
        _reportedStates.Clear();
        return heard;
    }
}
