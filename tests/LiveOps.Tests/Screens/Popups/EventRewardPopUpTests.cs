/*
 * Opens the reward popup directly over the postcards and walks through its pages backwards and
 * forwards. The text of the button tells where the popup stands: "Next" before the last page,
 * "Collect" on it. The close callback counts in taken, which must stay 0 until the last page is
 * left.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.LiveOps.Tests;

public sealed class EventRewardPopUpTests
{
    private static readonly LiveOpsRewardItem_v3 _medal = new()
    {
        Id = 1_000_541,
        Type = LiveOpsRewardType.Medal,
        Data = 1,
    };

    [Fact]
    public void Rewards_are_shown_page_by_page_and_collected_on_the_last_one()
    {
        using var player = EventPlayer.OpenPostcards();
        var run = player.Run;
        var taken = 0;
        // The event has no page for hints, so the hint is left out.
        EventPlayer.Controller.WindowsManager.Open<EventRewardPopUpVc, EventRewardPopupSettings>(
            new()
            {
                Rewards = [_medal, new() { Type = LiveOpsRewardType.Hint, Data = 3 }, _medal, _medal],
                TargetRewardPage = 7,
                OnCloseCallback = () => taken++,
            },
            isPopup: true
        );
        run.Seconds(1);
        Assert.Equal("Collect", Button());
        // Back turns to the page before and does not close the popup.
        run.Back();
        run.Seconds(0.5);
        Assert.Equal("Next", Button());
        run.Drag("EventReward/Card/Pages", new Vector2(60, 0));
        run.Seconds(0.5);
        // On page 0 there is nothing to go back to, and the popup stays open.
        run.Back();
        run.Seconds(0.5);
        Assert.Equal((0, "Next"), (run.Find<PageStrip>("EventReward/Card/Pages").Current, Button()));
        // From page 0 two taps turn the page and the third collects. taken is checked before each
        // tap, so an early callback would be noticed.
        for (var page = 0; page < 3; page++)
        {
            Assert.Equal(0, taken);
            run.Tap("EventReward/Card/Button");
            run.Seconds(0.5);
        }
        Assert.Equal(1, taken);
        Assert.False(run.Shown<EventRewardPopUpVc>());

        string Button() => run.Find<Label>("EventReward/Card/Button/Face/Text").Text;
    }
}
