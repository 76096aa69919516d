/*
 * Follows the lesson from the first start to its end and then checks that an ordinary game goes on
 * from the same position. Learner makes the touches and waits for each step, so the test only
 * gives their order. AssertOrdinaryGame then plays on with MatchPlayer, returns to the menu and
 * restarts the app to see what was stored.
 */
using KivoChess.Chess;
using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;

namespace KivoChess.Game.Tests.Lessons;

/// <summary>The whole lesson, from the first start to an ordinary game.</summary>
public sealed class FirstGames
{
    private const string Continue = "Tutorial/Continue/Button", Confirm = "Answers/Confirm", Later = "Answers/Later", SetUp = "Answers/SetUp";

    /// <summary>
    /// The last row combines a language written from right to left with dark colours.
    /// </summary>
    [Theory]
    [InlineData(NewModesType.Off, "phone-short", "en", false)]
    [InlineData(NewModesType.Levels, "tablet", "en", false)]
    [InlineData(NewModesType.Off, "phone", "ar", true)]
    public void A_new_player_learns_to_move_and_goes_on_playing(NewModesType type, string device, string language, bool dark)
    {
        // Device and language name the pictures, so each row has its own set.
        using var learner = new Learner(type, device, language, dark, $"{device}-{language}");
        // Seven inputs answer the seven steps, and each step reports one display and one continue.
        learner.Touch(ChessSquare.E2);
        learner.Press(Continue);
        learner.Touch(ChessSquare.E4);
        learner.Press(Confirm);
        learner.Press(Continue);
        learner.Press(Later);
        learner.Press(Continue);
        Assert.Equal(["display 1", "action 1 continue", "display 2", "action 2 continue", "display 3", "action 3 continue", "display 4", "action 4 continue",
            "display 5", "action 5 continue", "display 6", "action 6 continue", "display 7", "action 7 continue", "finish"], learner.Told);
        AssertOrdinaryGame(learner, "e2e4 d7d5");
    }

    private static void AssertOrdinaryGame(Learner learner, string moves)
    {
        learner.Run.Seconds(1);
        learner.Look(0);
        Assert.True(learner.Record.TutorialCompleted);
        Assert.False(MatchPlayer.Service<InputLocker>().IsLocked);
        Assert.Equal(moves, string.Join(' ', learner.Board.Game.MoveHistory.Select(done => $"{done.Move.Start.Name}{done.Move.End.Name}")));
        var player = new MatchPlayer(learner.Run);
        for (var i = 0; i < 4; i++) player.Move();
        // The lesson's two half-moves and four answered turns come to ten. Eight leaves room for a
        // last turn that is not saved yet.
        var saved = MatchPlayer.Service<GameSaveProvider>().LoadGame()!.Moves.Count;
        Assert.True(saved >= 8, $"Only {saved} half-moves are saved");

        learner.Run.Tap("NavBar/Back");
        learner.Run.Until(() => learner.Run.Scene == "Menu");
        learner.Run.Restart();
        learner.Run.Until(() => learner.Run.Scene == "Menu");
        // Read after the restart, so it comes from stored data. An unfinished round must not have
        // unlocked a higher difficulty.
        Assert.Equal(DifficultyType.Easy, MatchPlayer.Service<ProgressProvider>().HighestDifficultyUnlocked);
    }
}
