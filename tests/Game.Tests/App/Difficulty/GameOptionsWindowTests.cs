/*
 * Checks the choice of wins from the window to the running match: the chosen number must arrive
 * there, a saved number that is not offered must be replaced, and the row of buttons must have
 * space for one more.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

/// <summary>Chooses the difficulty and the number of wins for a new match.</summary>
public sealed class GameOptionsWindowTests
{
    [Fact]
    public void A_match_ends_after_the_chosen_number_of_wins()
    {
        using var run = MatchPlayer.Start();
        var player = new MatchPlayer(run);
        foreach (var wins in (int[])[15, 3, 11, 5])
        {
            run.Until(() => run.Scene == "Menu");
            run.Tap("Sheet/NewGame");
            // 15 comes first in the list, when no match is saved yet. Each later round finds the
            // match left by the one before and has to confirm the new game.
            if (wins != 15)
                run.Tap("ConfirmNewGame/Frame/Card/Confirm");
            run.Tap("Levels/Easy");
            run.Tap($"Choices/{wins}");
            run.Tap("Sheet/Play");
            run.Until(() => player.MayMove);
            Assert.Equal(wins, MatchPlayer.Service<GameManager>().Match!.ScoreToWin);
            player.Leave();
        }
    }

    /// <summary>
    /// In the variant of the game with levels, one win ends a match, and this number is saved. Ordinary matches do not
    /// offer it.
    /// </summary>
    [Fact]
    public void A_saved_number_of_wins_that_is_not_offered_is_replaced_by_the_default()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        MatchPlayer.Service<GameOptionsProvider>().SetWinsToFinish(1);
        MatchPlayer.StartNewGame(run);
        run.Until(() => run.Scene == "Game");
        Assert.Equal(ChessConstants.WinRoundsDefault, MatchPlayer.Service<GameManager>().Match!.ScoreToWin);
    }

    [Theory]
    [InlineData("phone-short")]
    [InlineData("tablet")]
    public void The_window_has_room_for_another_number_of_wins(string device)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device));
        run.Tap("Sheet/NewGame");
        run.Tap("Levels/Easy");
        run.Until(() => run.CanTap("Choices/15"));
        // Copies the last button into the same row, as if one more number were offered, and keeps
        // the copy's box for measuring.
        var (choices, last) = (
            run.Find<Box>("Sheet/Choices"),
            run.Find<GameOptionsRoundButtonView>("Choices/15").Copy(run.Find<Box>("Sheet/Choices")).Box
        );
        // The layout needs to run before the copy has its final position.
        run.Frames(2);
        // The copy's right edge must lie within the row, with 0.1 allowed for rounding.
        Assert.InRange(last.Position.X + last.Rect.Right, 0, choices.Rect.Right + 0.1f);
    }
}
