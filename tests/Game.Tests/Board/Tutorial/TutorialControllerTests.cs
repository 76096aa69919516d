/*
 * Follows fixed scripts through the tutorial and checks which steps were reported, which moves
 * were played and what state the app is left in. A Learner starts the app and offers Touch for
 * squares and Press for buttons, called in the order in which the tutorial asks for them. Followed
 * builds the expected entries of learner.Told, and AssertOrdinaryGame plays on after the pawn
 * lessons to show that the input is unlocked and the game is saved. The challenge lesson ends with
 * a win instead, so it makes its own final checks.
 */
using KivoChess.Chess;
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Plays the whole tutorial, from the first start of the app to an ordinary game.</summary>
public sealed class TutorialControllerTests
{
    private const string Continue = "Tutorial/Continue/Button";
    private const string Confirm = "Answers/Confirm";
    private const string Later = "Answers/Later";
    private const string SetUp = "Answers/SetUp";

    [Theory]
    [InlineData(NewModesType.Off, "phone-short", "en", false)]
    [InlineData(NewModesType.Levels, "tablet", "en", false)]
    [InlineData(NewModesType.Off, "phone", "ar", true)]
    public void A_new_player_completes_the_tutorial_and_continues_with_the_game(
        NewModesType type,
        string device,
        string language,
        bool dark
    )
    {
        using var learner = new Learner(type, device, language, dark, $"{device}-{language}");
        learner.Touch(ChessSquare.E2);
        learner.Press(Continue);
        learner.Touch(ChessSquare.E4);
        learner.Press(Confirm);
        learner.Press(Continue);
        learner.Press(Later);
        learner.Press(Continue);
        // Seven steps with two entries each and the final one make 15 entries, in exactly this
        // order.
        Assert.Equal([.. Followed(1, 7), "finish"], learner.Told);
        AssertOrdinaryGame(learner, "e2e4 d7d5");
        Assert.Equal(
            type == NewModesType.Off ? DifficultyType.Easy : DifficultyType.Expert,
            HighestDifficultyAfterRestart(learner.Run)
        );
    }

    [Fact]
    public void Without_board_aids_the_tutorial_is_shorter()
    {
        using var learner = new Learner(NewModesType.NoHints, "tablet", pictures: "short");
        learner.Touch(ChessSquare.E2);
        // The selected pawn must survive the rotation, because the next touch goes straight to e4.
        learner.Run.Rotate();
        learner.Touch(ChessSquare.E4);
        learner.Press(Confirm);
        learner.Press(SetUp);
        learner.Run.Seconds(1);
        Assert.True(learner.Run.Shown<SetUpTheBoardScreenVc>());
        learner.Run.Back();
        learner.Press(Continue);
        // Opening the set-up screen replaces the continue entry of step 4. Steps 1 to 3 give six
        // entries, steps 4 and 5 two each, and the final one makes 11.
        Assert.Equal(
            [.. Followed(1, 3), "display 4", "action 4 set_up_the_board", .. Followed(5, 5), "finish"],
            learner.Told
        );
        AssertOrdinaryGame(learner, "e2e4 d7d5");
    }

    [Fact]
    public void The_tutorial_for_challenges_ends_with_a_checkmate()
    {
        using var learner = new Learner(NewModesType.Challenges, pictures: "challenge");
        var aids = MatchPlayer.Service<HintVisualDataProvider>();
        learner.Touch(ChessSquare.B2);
        // The lesson puts its own three aids in place of the player's; after the last move
        // HintVisualData.Default must be back.
        Assert.Equal(
            HintVisualState.PossibleMoves | HintVisualState.LastMove | HintVisualState.CurrentAttacks,
            aids.HintVisualState
        );
        learner.Press(Continue);
        learner.Touch(ChessSquare.B3);
        learner.Press(Confirm);
        learner.Press("NavBar/SetUp");
        learner.Run.Seconds(1);
        learner.Run.Tap("Safe/Done");
        learner.Touch(ChessSquare.F5);
        learner.Touch(ChessSquare.A5);
        // Step 5 is displayed but reports no action, so it is written out between the two ranges:
        // 8 + 1 + 4 + 1 = 14 entries.
        Assert.Equal([.. Followed(1, 4), "display 5", .. Followed(6, 7), "finish"], learner.Told);
        Assert.True(learner.Record.TutorialCompleted);
        Assert.Equal(HintVisualData.Default, aids.HintVisualState);
        learner.Run.Until(() => learner.Run.Shown<WinScreenView>());
        learner.Look();
        Assert.False(MatchPlayer.Service<InputLocker>().IsLocked);
    }

    /// <summary>
    /// The confirm button appears before the pawn's animation has ended, whatever the player's setting is.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_move_in_the_tutorial_can_be_confirmed_during_its_animation(bool confirms)
    {
        using var learner = new Learner(NewModesType.NoHints);
        MatchPlayer.Service<UserProfileManager>().IsMoveConfirmActive = confirms;
        learner.Touch(ChessSquare.E2);
        learner.Touch(ChessSquare.E4);
        // Each pass taps the button if it is there and otherwise waits one frame, so the tap comes
        // as early as possible. If the opponent has not begun after 40 passes, the assertion below
        // fails.
        for (var i = 0; i < 40 && !learner.Board.IsAiMoving; i++)
        {
            if (learner.Run.Find<Box>(Confirm) is { ActiveInTree: true })
                learner.Run.Tap(Confirm);
            else
                learner.Run.Frames(1);
        }
        Assert.True(learner.Board.IsAiMoving);
        learner.Press(Later);
        learner.Press(Continue);
        AssertOrdinaryGame(learner, "e2e4 d7d5");
    }

    /// <summary>A drag replaces both clicks, and the explanation between them.</summary>
    [Theory]
    [InlineData(NewModesType.Off)]
    [InlineData(NewModesType.NoHints)]
    public void The_pawn_of_the_tutorial_can_be_dragged(NewModesType type)
    {
        using var learner = new Learner(type, "tablet");
        learner.Run.Until(() => Learner.Asked == ChessSquare.E2);
        // The drop on d3 must leave the pawn on e2, since the second drag picks it up there again.
        foreach (var square in (ChessSquare[])[ChessSquare.D3, ChessSquare.E4])
        {
            learner.Run.Drag(BoardPlaces.Centre(ChessSquare.E2), BoardPlaces.Centre(square));
            learner.Run.Seconds(0.5);
        }
        learner.Press(Confirm);
        // Only Off has an explanation to continue between the confirmed move and the answer Later.
        if (type == NewModesType.Off)
            learner.Press(Continue);
        learner.Press(Later);
        learner.Press(Continue);
        AssertOrdinaryGame(learner, "e2e4 d7d5");
    }

    [Fact]
    public void Buttons_without_an_effect_look_disabled_until_the_tutorial_ends()
    {
        using var learner = new Learner(NewModesType.NoHints, "tablet");
        string[] buttons = ["NavBar/Back", "NavBar/SetUp", "NavBar/Settings"];
        learner.Touch(ChessSquare.E2);
        learner.Touch(ChessSquare.E4);
        learner.Press(Confirm);
        learner.Run.Until(() => learner.Board.IsAiMoving);
        Assert.Equal(buttons, Disabled());
        Assert.True(learner.Run.Find<Group>("TakeBack/Undo").Opacity < 1);
        learner.Press(Later);
        learner.Press(Continue);
        learner.Run.Seconds(1);
        Assert.Empty(Disabled());
        Assert.Equal(1, learner.Run.Find<Group>("TakeBack/Undo").Opacity);

        // Keeps the order of the array and reads the states anew at each enumeration, so it serves
        // both during and after the tutorial.
        IEnumerable<string> Disabled() =>
            buttons.Where(button => learner.Run.Find<Button>(button).State == ButtonState.Disabled);
    }

    [Fact]
    public void Escape_leaves_full_screen_but_not_the_tutorial()
    {
        using var learner = new Learner(NewModesType.Off, "tablet");
        learner.Run.Until(() => Learner.Asked == ChessSquare.E2);
        var window = learner.Run.World.Window;
        window.IsFullScreen = true;
        Assert.True(window.IsFullScreen);
        // This Back only ends full screen; the touch on e2 then shows that the tutorial still
        // waits there.
        learner.Run.Back();
        Assert.False(window.IsFullScreen);
        learner.Touch(ChessSquare.E2);
    }

    [Fact]
    public void An_interrupted_tutorial_starts_again()
    {
        using var learner = new Learner(NewModesType.Off);
        learner.Touch(ChessSquare.E2);
        learner.Press(Continue);
        learner.Touch(ChessSquare.E4);
        // The move to e4 is not confirmed yet, so after the restart the history must be empty and
        // e2 must be asked for again.
        learner.Run.Back();
        learner.Run.Seconds(1);
        Assert.Equal("Game", learner.Run.Scene);
        learner.Run.Restart();
        learner.Run.Until(() => learner.Run.Scene == "Game");
        learner.Touch(ChessSquare.E2);
        Assert.Empty(learner.Board.Game.MoveHistory);
    }

    /// <summary>
    /// Both ends are included, so Followed(5, 5) gives "display 5" and "action 5 continue".
    /// </summary>
    private static IEnumerable<string> Followed(int first, int last) =>
        Enumerable
            .Range(first, last - first + 1)
            .SelectMany(step => new[] { $"display {step}", $"action {step} continue" });

    private static void AssertOrdinaryGame(Learner learner, string moves)
    {
        learner.Run.Seconds(1);
        learner.Look(0);
        Assert.True(learner.Record.TutorialCompleted);
        Assert.False(MatchPlayer.Service<InputLocker>().IsLocked);
        Assert.Equal(
            moves,
            string.Join(
                ' ',
                learner.Board.Game.MoveHistory.Select(done => $"{done.Move.Start.Name}{done.Move.End.Name}")
            )
        );
        var player = new MatchPlayer(learner.Run);
        for (var i = 0; i < 4; i++)
            player.Move();
        // Two half-moves come from the tutorial and the four calls of Move add the player's own,
        // which makes six. Eight or more show that replies were saved as well.
        var saved = MatchPlayer.Service<GameSaveProvider>().LoadGame()!.Moves.Count;
        Assert.True(saved >= 8, $"Only {saved} half-moves are saved");
        learner.Run.Tap("NavBar/Back");
        learner.Run.Until(() => learner.Run.Scene == "Menu");
    }

    /// <summary>New players must not be taken for players of the first version, who have all difficulties.</summary>
    private static DifficultyType HighestDifficultyAfterRestart(TestRun run)
    {
        // After a finished tutorial the app starts in the menu, whereas an interrupted one leads
        // back to the game. The service is fetched only after the restart, so that it belongs to
        // the new start of the app.
        run.Restart();
        run.Until(() => run.Scene == "Menu");
        return MatchPlayer.Service<ProgressProvider>().HighestDifficultyUnlocked;
    }
}
