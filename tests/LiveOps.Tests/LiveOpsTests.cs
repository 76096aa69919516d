/*
 * Plays the map event and the postcard event through their real screens, with taps, chess moves
 * and picture comparisons. Begin opens the event and leaves the tutorial, Win plays one level and
 * returns to the event screen, CollectReward handles the popup after a stage, and CloseFinishPopup
 * ends the event from the menu. The helpers wait for screens and animations, so their order
 * matters: a tap that comes too early would miss its button.
 */
using KivoChess.Awards;
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Game;

namespace KivoChess.LiveOps.Tests;

/// <summary>
/// Both events with their real screens, from the first level to the finish popup. The player wins every level.
/// </summary>
public sealed class LiveOpsTests
{
    /// <summary>
    /// 36 levels in stages of 9 give four rewards, after levels 9, 18, 27 and 36. That is why four
    /// awards are expected at the end.
    /// </summary>
    private const int Levels = 36;
    private const int Stage = 9;

    [Fact]
    public void All_levels_of_a_map_can_be_won_up_to_the_finish_popup()
    {
        using var player = Begin(EventPlayer.DuringMapEvent);
        var run = player.Run;
        for (var level = 1; level <= Levels; level++)
        {
            run.Tap(Current(run).RT);
            Win(player);
            if (level % Stage == 0)
                CollectReward(run, $"road-{level}");
            // Checked after the reward popup too, so that collecting a reward neither adds nor
            // loses a level.
            Assert.Equal(level, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
        }
        CloseFinishPopup(player, "road", [1_000_531, 1_000_532, 1_000_533, 1_000_534]);
    }

    [Fact]
    public void All_levels_of_the_postcards_can_be_won_up_to_the_finish_popup()
    {
        using var player = Begin(EventPlayer.DuringPostcardEvent);
        var run = player.Run;
        for (var level = 1; level <= Levels; level++)
        {
            run.Tap("Safe/Play");
            Win(player);
            if (level % Stage == 0)
                CollectReward(run, $"coast-{level}");
            Assert.Equal(level, EventPlayer.Controller.GetLevelsCount(LiveOpsLevelState.Complete));
        }
        Assert.False(run.CanTap("Safe/Play")); // all postcards are finished
        CloseFinishPopup(player, "coast", [1_000_541, 1_000_542, 1_000_543, 1_000_544]);
    }

    /// <summary>The button of the next level is at the same position as the button of the result.</summary>
    [Fact]
    public void A_slow_double_click_on_a_result_starts_no_level()
    {
        using var player = Begin(EventPlayer.DuringPostcardEvent);
        var run = player.Run;
        run.Tap("Safe/Play");
        player.Mate();
        run.Until(() => run.CanTap("Content/Next"));
        var next = run.Find<Box>("Content/Next");
        // The position is kept while the result is still visible. Later taps go to the place and
        // not to a button, as a finger would.
        var place = new System.Numerics.Vector3(System.Numerics.Vector2.Transform(next.Rect.Center, next.ToWorld), 0);
        run.Tap(place);
        run.Seconds(0.35);
        Assert.True(run.Shown<LiveOpsEventScreenBase>());
        // The event screen is already visible here, so this tap lands on it and has to be ignored.
        run.Tap(place);
        run.Seconds(1);
        Assert.Equal("Menu", run.Scene);
        // The same tap works a little later. This shows that the place really belongs to the
        // button that starts a level, and that the earlier tap was ignored.
        run.Tap(place);
        run.Until(() => run.Scene == "Game");
    }

    /// <summary>
    /// Returns with the event screen ready for input. The caller owns the player and must dispose
    /// of it.
    /// </summary>
    private static EventPlayer Begin(string now)
    {
        var player = new EventPlayer(now, TestPacks.WithMateInOneLevels).WaitForEvent();
        player.OpenEvent();
        player.Run.Until(() => player.Run.Shown<LiveOpsEventTutorialPopUpVc>());
        player.Run.Seconds(0.6);
        // The tutorial has four pages with the same button, and the last tap closes it. Another
        // number of pages needs another count here.
        for (var page = 0; page < 4; page++)
        {
            player.Run.Tap("EventTutorial/Card/Button");
            player.Run.Seconds(0.5);
        }
        WaitForInput(player.Run);
        return player;
    }

    /// <summary>
    /// Single also checks the map: it throws if no level, or more than one, can be tapped.
    /// </summary>
    private static MapLevel Current(TestRun run) =>
        run.World.All<MapLevel>().Single(level => level.Node.Get<Button>()!.Interactable);

    /// <summary>
    /// Expects that a level has just been tapped. The same move from a1 to a8 solves every level of
    /// the test pack.
    /// </summary>
    private static void Win(EventPlayer player)
    {
        player.ComeToBoard().Move(new ChessMove(ChessSquare.Parse("a1"), ChessSquare.Parse("a8")));
        new MatchPlayer(player.Run).Confirm();
        player.Run.Until(() => player.Run.Shown<WinScreenView>());
        player.Run.Seconds(3);
        player.Run.Tap("Next");
        player.Run.Until(() => player.Run.Shown<LiveOpsEventScreenBase>());
        player.Run.Seconds(0.5);
    }

    /// <summary>Collects the reward of a stage, and waits for the animations that follow.</summary>
    private static void CollectReward(TestRun run, string name)
    {
        run.Until(() => run.Shown<EventRewardPopUpVc>());
        run.Seconds(1);
        // Three pictures are compared: the open popup, the screen soon after the tap, and the
        // screen after its animations.
        run.ComparePicture($"{name}-reward");
        run.Tap("EventReward/Card/Button");
        run.Seconds(0.6);
        run.ComparePicture($"{name}-after");
        WaitForInput(run);
        run.Seconds(0.5);
        run.ComparePicture($"{name}-on");
    }

    /// <summary>
    /// The pattern is also false while there is no event screen, so this waits for the screen as
    /// well as for its input.
    /// </summary>
    private static void WaitForInput(TestRun run) =>
        run.Until(() => run.World.First<LiveOpsEventScreenBase>() is { IsSubscribed: true });

    /// <summary>
    /// Needs a won event with its screen open. The awards must be listed in ascending order,
    /// because the player's awards are sorted before the comparison.
    /// </summary>
    private static void CloseFinishPopup(EventPlayer player, string name, uint[] awards)
    {
        var run = player.Run;
        Assert.Equal(LiveOpsEventState.Won, EventPlayer.Event!.State);
        Assert.Equal(
            awards,
            AwardsManager.Instance!.DataManager.Data.EventModels.Select(award => award.AwardId).Order()
        );
        run.Tap("Safe/Back");
        run.SeeNoEmptyScreen("back to the menu");
        run.Until(() => run.Shown<EventFinishedPopUpVc>());
        run.Seconds(1);
        Assert.True(run.Shown<MainMenuWindowView>());
        Assert.False(run.Shown<LiveOpsEventScreenBase>());
        run.ComparePicture($"{name}-farewell");
        run.Tap("EventFinished/Card/Button");
        // The event only goes away after the popup is confirmed; until then it is still the
        // current one.
        run.Until(() => EventPlayer.Event is null);
        run.Seconds(1);
        Assert.False(run.Shown<LiveOpsBannerVcDefault>());
    }
}
