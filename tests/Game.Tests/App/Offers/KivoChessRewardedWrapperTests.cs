/*
 * Opens the offer of new undoes, gives its video a fault and checks how many undoes arrive. Begin
 * creates the run, sets the fault and taps the undo button, so it comes before anything that uses
 * _offer; one test sets up its run itself. Break can change the fault while the offer is open.
 * GoOn ends each test by checking that the offer is gone and that a further move can be played.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

/// <summary>Offers videos to a player without undoes. The game has to continue after every fault of a video.</summary>
public sealed class KivoChessRewardedWrapperTests : IDisposable
{
    /// <summary>
    /// Seconds to let pass after a tap. This has to exceed the longest wait for a video plus the
    /// video itself, even a late one.
    /// </summary>
    private const double UntilEveryVideoIsOver = 25;
    private const string Video = "VideoButton";
    private const string Cancel = "CancelButton";

    /// <summary>
    /// Set within each test, because the options differ. xUnit creates a new instance for every
    /// case, so no run is shared.
    /// </summary>
    private OfferRun _offer = null!;

    public void Dispose() => _offer.Dispose();

    [Theory]
    [InlineData("None", 3)]
    [InlineData("Refused", 0)]
    [InlineData("NeverShown", 0)]
    [InlineData("Silent", 0)]
    [InlineData("Late", 3)] // the video ended after the offer had stopped waiting, but the player has watched it
    [InlineData("BreaksOff", 0)]
    [InlineData("EndNotTold", 3)]
    [InlineData("EndToldTwice", 3)]
    [InlineData("Garbled", 0)]
    public void The_game_continues_after_every_fault_of_a_video(string fault, int undoes)
    {
        Begin(fault);
        if (fault == "Garbled")
            _offer.Run.ExpectError("JsonReaderException");
        _offer.Run.Tap(Video);
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        Assert.Equal(undoes, OfferRun.Undoes);
        // After a reward the offer closes by itself. Without one it stays open and must be
        // declined before the game can go on.
        Assert.Equal(undoes == 0, _offer.Run.Shown<RewardedPopupVc>());
        if (undoes == 0)
            _offer.Run.Tap(Cancel);
        GoOn();
    }

    [Fact]
    public void Without_ads_and_internet_a_pause_replaces_the_video()
    {
        // The fault is "None", so nothing but the missing ads and network keeps the video away.
        // The reward is still the usual 3.
        Begin("None", ads: false);
        _offer.Run.Tap(Video);
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void A_video_that_appears_after_the_player_has_declined_does_no_harm()
    {
        Begin("Late");
        _offer.Run.Tap(Video);
        // Long enough for the offer to stop waiting, but too short for the late video, which then
        // comes during the next wait. The number of undoes is left open, and GoOn copes with
        // either result.
        _offer.Run.Seconds(9);
        _offer.Run.Tap(Cancel);
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        GoOn();
    }

    [Fact]
    public void A_cancelled_video_brings_no_reward_and_can_be_repeated()
    {
        Begin("None");
        _offer.Run.Tap(Video);
        _offer.Run.Seconds(1);
        // Otherwise the edges of the offer would be visible behind the pause.
        Assert.Equal(0, _offer.Run.World.First<RewardedPopupVc>()!.Node.Find("Card")!.Get<Group>()!.Opacity);
        _offer.Run.Tap("Pause/Card/Cancel");
        _offer.Run.Seconds(1);
        Assert.Equal(0, OfferRun.Undoes);
        _offer.Run.Back(); // has no effect, because the offer has to be answered
        _offer.Run.Seconds(1);
        _offer.Run.Tap(Video);
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void Three_failed_attempts_bring_the_reward_without_a_video()
    {
        // With a local network the button can be tapped although no video is ready. Without any
        // network it would be disabled, as a test below shows.
        Begin("NotReady", Reachability.Local);
        for (var tries = 1; tries <= 3; tries++)
        {
            // Checked before each tap, so the count is still 0 after two failures and only the
            // third brings the reward.
            Assert.Equal(0, OfferRun.Undoes);
            _offer.Run.Tap(Video);
            _offer.Run.Seconds(7.5);
        }
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void A_video_that_is_loaded_during_the_countdown_starts_by_itself()
    {
        Begin("NotReady", Reachability.Local);
        _offer.Run.Tap(Video);
        // The countdown is still running: 3 seconds here and 1.5 within Break make 4.5, less than
        // the 7.5 that the other tests allow for an attempt. No second tap follows.
        _offer.Run.Seconds(3);
        _offer.Break("None");
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void Without_internet_the_button_is_disabled_until_a_video_is_loaded()
    {
        Begin("NotReady");
        Assert.False(_offer.Run.Find<Button>(Video).Interactable);
        // Break also lets 1.5 seconds pass, in which the video is loaded and the button enabled
        // for the tap.
        _offer.Break("None");
        _offer.Run.Tap(Video);
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void A_video_that_starts_without_an_offer_opens_a_popup_only_if_it_is_missing()
    {
        // With asksFirst off, the tap on the undo button within Begin already asks for the video.
        // The popup opens only because none is ready.
        Begin("NotReady", Reachability.Local, asksFirst: false);
        Assert.Equal("One moment", _offer.Run.Find<Label>(Video + "/Face/Row/Text").Text);
        _offer.Run.Seconds(7.5);
        _offer.Run.Tap(Video); // this is the button "Try again", because the missing video was the first attempt
        _offer.Run.Seconds(7.5);
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void A_reward_can_have_a_price_instead_of_a_video()
    {
        // Begin calls this after it has created _offer and before it opens the offer, so the
        // assets can be loaded here and the popup already shows the price.
        Begin("NotReady", change: item =>
        {
            item.SpecialPrice = 2;
            item.SpecialCountReward = 5;
            item.SpecialButton = new(
                _offer.Run.World.Assets.Load<RewardedSpecialButtonSample>("offers/special-button-sample")
            );
        });
        _offer.Run.ComparePicture("reward-for-a-price");
        Assert.Equal("Price: 2 for 5", _offer.Run.Find<Label>("SpecialButton/Face/Text").Text);
        _offer.Run.Tap("SpecialButton");
        // The count comes from SpecialCountReward, not from the 3 undoes that a video brings.
        Assert.Equal(5, OfferRun.Undoes);
        GoOn();
    }

    [Fact]
    public void More_undoes_are_only_offered_if_there_is_a_move_to_undo()
    {
        // Begin of this class is not used, because it taps the undo button after a move and
        // requires that the offer locks the input.
        _offer = new(DeviceProfile.Tablet);
        _offer.Begin();
        _offer.Player.Leave();
        // A match that starts from a bare position has no earlier moves, so the undo button has
        // nothing to offer for.
        _offer.Player.GoOnWith(new ChessPosition().FEN);
        _offer.Run.Until(() => _offer.Player.MayMove);
        _offer.Run.Tap("TakeBack/Undo");
        _offer.Run.Seconds(0.5);
        Assert.False(_offer.Run.Shown<RewardedPopupVc>());
        _offer.Player.Move();
        _offer.Run.Until(() => _offer.Player.MayMove);
        _offer.Run.Tap("TakeBack/Undo");
        // This tap needs the open offer, so it also shows that one move was enough to bring it up.
        _offer.Run.Tap(Cancel);
        GoOn();
    }

    [Fact]
    public void A_change_of_scene_closes_the_offer_completely()
    {
        Begin("None");
        // The scene is changed from code while the offer is open and the input locked. A lock or
        // popup left over would disturb the steps that follow.
        SceneHelper.LoadSceneAsync(ProjectScenes.Menu);
        _offer.Run.Until(() => _offer.Run.Scene == "Menu");
        _offer.Run.Tap("Sheet/Continue");
        // The button that closes the advert is not there at once. The pattern is false both while
        // it is missing and while it is inactive.
        _offer.Run.Until(() => _offer.Run.World.Root.Find("Kept/Advert/Safe/Close") is { Active: true });
        _offer.Run.Tap("Advert/Safe/Close");
        _offer.Run.Until(() => _offer.Player.MayMove);
        _offer.Run.Tap("TakeBack/Undo");
        // Goes through a complete second offer, to show that the abandoned one has left nothing
        // that prevents a reward.
        _offer.Run.Tap(Video);
        _offer.Run.Seconds(UntilEveryVideoIsOver);
        Assert.Equal(3, OfferRun.Undoes);
        GoOn();
    }

    private void Begin(
        string fault,
        Reachability network = Reachability.None,
        bool asksFirst = true,
        bool ads = true,
        Action<RewardedItem>? change = null
    )
    {
        _offer = new(ads: ads, options: new() { Reachability = network });
        _offer.Begin();
        _offer.Break(fault);
        // The loaded settings are changed in place, which must happen before the tap below opens
        // the offer.
        var undoes = _offer.Run.World.Assets.Load<RewardedManagerSettings>("data/rewarded").RewardedItems[0];
        undoes.ShowPopup = asksFirst;
        change?.Invoke(undoes);
        _offer.Run.Tap("TakeBack/Undo");
        _offer.Run.Seconds(0.5);
        // The input is locked with or without a first question, so no move can be made while a
        // reward is pending.
        Assert.True(OfferRun.IsLocked);
    }

    private void GoOn()
    {
        _offer.Run.Seconds(1);
        Assert.False(_offer.Run.Shown<RewardedPopupVc>());
        _offer.PlayOn();
    }
}
