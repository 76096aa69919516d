/*
 * Plays matches to a chosen ending and checks the result screen that follows: its reported events,
 * its buttons, the board that shrinks into a frame, the turning rays and the popup for a new
 * difficulty. Each test starts its own run, lets ResultPlayer play to the ending, then advances
 * the run by seconds or frames and taps boxes by path or position. The screen is animated, so a
 * check depends on how much time has passed since the ending. A changed duration therefore affects
 * both the waits for the final state and the taps that are meant to come too early.
 */
using System.Numerics;
using KivoChess.Desktop;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class WinScreenTests
{
    /// <summary>
    /// Time the tests allow for the entrance of the result. Checks of the final state wait at least
    /// this long, while waits such as 0.1, 0.7 and 1.3 seconds act in the middle of it.
    /// </summary>
    private const double AnimationSeconds = 1.6;
    private const string Next = "Result/Safe/Body/Content/Next";
    private const string Main = "Result/Safe/Body/Content/Main";

    /// <summary>
    /// Expects two analytics lines that name the screen: first the g_screen event, then the action
    /// of the tapped button. After a loss, for example, a tap on Main must give a line with both
    /// "lose_screen" and "main_screen".
    /// </summary>
    [Theory]
    [InlineData(Ending.Won, Next, "win_screen", "new_game")]
    [InlineData(Ending.Lost, Next, "lose_screen", "restart")]
    [InlineData(Ending.Lost, Main, "lose_screen", "main_screen")]
    public void The_result_and_the_choice_after_it_are_reported(
        Ending ending,
        string button,
        string screen,
        string action
    )
    {
        using var run = TestRun.Start<ChessApp>(DeviceProfile.PhoneShort);
        MatchPlayer.SkipLesson();
        run.Tap("Consent/Safe/Page/Answers/Yes");
        new ResultPlayer(run).PlayTo(ending);
        run.Seconds(AnimationSeconds + 0.1);
        run.Tap(button);
        // Keeps the reported order. If fewer than two lines name the screen, the list is shorter
        // and reading its index below fails the test.
        var reports = run.Lines("analytics")
            .Where(line => line.Contains($"\"{screen}\"", StringComparison.Ordinal))
            .Take(2)
            .ToList();
        Assert.Contains("\"g_screen\"", reports[0], StringComparison.Ordinal);
        Assert.Contains($"\"{action}\"", reports[1], StringComparison.Ordinal);
    }

    [Fact]
    public void After_a_match_the_player_can_start_the_next_one_or_return_to_the_menu()
    {
        using var run = MatchPlayer.Start();
        new ResultPlayer(run).PlayTo(Ending.Won);
        run.Tap(Next);
        run.Until(() => run.Shown<DifficultySelectWindowView>());
        run.Tap("Levels/Easy");
        run.Until(() => run.Shown<GameOptionsView>());

        // After closing the window, the player sees the same result again.
        run.Seconds(0.5);
        run.Tap("Rounds/Safe/Close");
        run.Seconds(0.5);
        Assert.True(run.Shown<WinScreenView>());
        // Back must not leave the result, because the picture and the tap on Main that follow
        // still need it.
        run.Back();
        run.Seconds(0.5);
        run.ComparePicture("result-returned");
        run.Tap(Main);
        run.Until(() => run.Scene == "Menu");
    }

    /// <summary>
    /// Checks both ends of the movement. Two frames after the board is found it still has position
    /// 0 and scale 1, and after the animation it lies on Level/Board at a scale between 0.5 and
    /// 0.9.
    /// </summary>
    [Theory]
    [InlineData("phone", "en")]
    [InlineData("tablet", "ar")]
    public void The_board_moves_into_its_frame_from_its_position_in_the_game(string device, string language)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language });
        new ResultPlayer(run).PlayTo(Ending.Lost);
        var board = run.Find<Node>("Board/PiecesCopyRoot");
        run.Frames(2);
        // The length of a difference covers both axes in one check, here to four decimal places.
        Assert.Equal(0, board.WorldPosition.Length(), 4);
        Assert.Equal(0, (board.WorldScale - Vector2.One).Length(), 4);
        run.Seconds(AnimationSeconds);
        Assert.Equal(0, (run.Find<Box>("Level/Board").WorldPosition - board.WorldPosition).Length(), 4);
        Assert.InRange(board.WorldScale.X, 0.5f, 0.9f);
    }

    [Fact]
    public void The_popup_for_a_new_difficulty_appears_over_the_result()
    {
        using var run = MatchPlayer.Start();
        // The popup is expected after a win with IsBeginner set, so the other tests for a won
        // match leave it out.
        new ResultPlayer(run) { IsBeginner = true }.PlayTo(Ending.Won);
        run.Until(() => run.Shown<DifficultyUnlockedWindow>());
        run.Seconds(0.5);
        run.ComparePicture("result-unlocked");
        run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        run.Until(() => !run.Shown<DifficultyUnlockedWindow>());
        run.Back();
        Assert.True(run.Shown<WinScreenView>());
        run.Tap(Next);
        run.Until(() => run.Shown<DifficultySelectWindowView>());
        run.Seconds(0.5);
        run.ComparePicture("result-difficulty");
    }

    /// <summary>The rays do not rotate for long, because each step draws the whole screen again.</summary>
    [Fact]
    public void The_rays_stop_below_a_popup_and_after_twenty_seconds()
    {
        using var run = MatchPlayer.Start();
        new ResultPlayer(run) { IsBeginner = true }.PlayTo(Ending.Won);
        var rays = run.Find<Node>("Result/Rays");
        // The range demands that the rays move, but in no more than 15 frames of this half second.
        Assert.InRange(TurnsIn(0.5), 5, 15);
        run.Until(() => run.Shown<DifficultyUnlockedWindow>());
        run.Seconds(0.5);
        Assert.Equal(0, TurnsIn(5));
        run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        run.Seconds(1);
        Assert.InRange(TurnsIn(0.5), 5, 15);
        // With the waits above, more than 21 seconds have passed since the popup was refused, so
        // the rays must now be at rest.
        run.Seconds(20);
        Assert.Equal(0, TurnsIn(5));

        // Advances the run frame by frame and counts the frames that changed the angle. A fraction
        // counts as a whole frame: 30.5 frames would run the loop 31 times.
        int TurnsIn(double seconds)
        {
            var turns = 0;
            for (var frames = seconds / TestRun.FrameSeconds; frames > 0; frames--)
            {
                var before = rays.Turn;
                run.Frames(1);
                if (rays.Turn != before)
                    turns++;
            }
            return turns;
        }
    }

    /// <summary>Only the first of several quick taps counts, and only after the buttons have appeared.</summary>
    [Fact]
    public void Several_quick_taps_start_only_one_game()
    {
        using var run = ResultPlayer.StartWithLevels();
        new ResultPlayer(run).PlayTo(Ending.Won);
        // Read after the won match, so that the checks below depend only on the difference.
        var attempts = ResultPlayer.Service<GameProfileManager>().TotalLevelAttempts;
        var next = run.Find<Box>(Next);
        // Sends Back and a tap 25 times while the buttons are still appearing. The position is
        // read again on each pass, so the tap follows the box if it moves.
        for (var hasty = 0; hasty < 25; hasty++)
        {
            run.World.Input.Back();
            run.Tap(next.WorldPosition);
            Assert.True(run.Shown<WinScreenView>());
        }
        Assert.Equal(attempts, ResultPlayer.Service<GameProfileManager>().TotalLevelAttempts);
        run.Seconds(1);
        run.Back();
        // Kept in a variable so that the later taps hit the same place even if the first one has
        // already begun to replace the screen.
        var place = next.WorldPosition;
        for (var taps = 0; taps < 4; taps++)
            run.Tap(place);
        run.Until(() => run.Scene == "Game" && !run.Shown<WinScreenView>());
        Assert.Equal(attempts + 1, ResultPlayer.Service<GameProfileManager>().TotalLevelAttempts);
    }

    /// <summary>The buttons look ready before the panels below them have appeared.</summary>
    [Theory]
    [InlineData("phone-short")]
    [InlineData("tablet")]
    public void The_last_early_click_takes_effect_when_the_result_receives_input(string device)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device));
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.Service<ResultWidgetTemplates>().Add(ResultWidgetTemplatesTests.CreateWidget("Table"));
        new ResultPlayer(run).PlayTo(Ending.Won);
        run.Seconds(AnimationSeconds);
        // Taps Main, then Next, while neither can be tapped. The window for the difficulty opens
        // afterwards, which shows that the later tap has replaced the earlier one.
        foreach (var button in (string[])[Main, Next])
        {
            run.Tap(run.Find<Box>(button).WorldPosition);
            run.Seconds(0.5);
            Assert.True(run.Shown<WinScreenView>() && !run.CanTap(button));
        }
        run.Until(() => run.Shown<DifficultySelectWindowView>());
        Assert.True(ResultPlayer.Service<Ui.WindowsManager>().IsInTransition); // the click did not wait any longer
        run.Seconds(1);
        run.Tap("Panel/Cancel");
        run.Seconds(3);
        // The early tap on Main must not be carried out after the return: three seconds later the
        // result is still there and accepts input.
        Assert.True(run.CanTap(Main));
    }

    [Theory]
    [InlineData(0.1)]
    [InlineData(0.7)]
    [InlineData(1.3)]
    public void A_result_that_is_left_during_its_animation_opens_nothing_later(double seconds)
    {
        using var run = MatchPlayer.Start();
        new ResultPlayer(run).PlayTo(Ending.Won);
        run.Seconds(seconds);
        // This early tap on Main would lead to the menu if it were still carried out after the
        // other window has opened.
        run.Tap(run.Find<Box>(Main).WorldPosition);
        var windows = ResultPlayer.Service<Ui.WindowsManager>();
        windows.Open<GameOptionsWindowController>();
        run.Seconds(3);
        Assert.True(run.Shown<GameOptionsView>());
        Assert.False(run.Shown<WinScreenView>());

        // The result is complete when the player returns, and is not animated again.
        run.Tap("Rounds/Safe/Close");
        run.Until(() => run.Shown<WinScreenView>());
        run.Seconds(0.5);
        // The pattern is also false for null, so the check accepts a missing effect as well as a
        // stopped one.
        Assert.False(run.World.First<Particles>() is { Playing: true });
        run.Seconds(1.5);
        run.Tap(Main);
        run.Until(() => run.Scene == "Menu");
    }

    /// <summary>
    /// The waits 0, 0.8 and 1.2 rotate the tablet during the animation of 1.6 seconds, and 2
    /// rotates it afterwards.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.8)]
    [InlineData(1.2)]
    [InlineData(2)]
    public void The_board_is_in_its_frame_after_a_tablet_was_rotated(double seconds)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        new ResultPlayer(run).PlayTo(Ending.Won);
        run.Seconds(seconds);
        for (var turns = 0; turns < 2; turns++)
        {
            run.Rotate();
            run.Seconds(AnimationSeconds + 0.1);
            var (frame, board) = (run.Find<Box>("Preview/Level/Frame"), run.Find<Node>("Board/PiecesCopyRoot"));
            // Divides the scale of the frame out of that of the board. A frame 412 wide needs a
            // ratio of 200, because 200 * 2 = 412 - 12.
            Assert.Equal(frame.Size.X - 12, board.WorldScale.X / frame.WorldScale.X * 2, 2);
            Assert.Equal(frame.WorldPosition.X, board.WorldPosition.X, 4);
            Assert.Equal(frame.WorldPosition.Y, board.WorldPosition.Y, 4);
        }
        run.Tap(Next);
        run.Until(() => run.Shown<DifficultySelectWindowView>());
    }
}
