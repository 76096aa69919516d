/*
 * Checks when the question for a rating comes up after a won match: with four wins behind the
 * player it takes the place of the ad, and it waits until the popup for a new difficulty is
 * answered. The earlier wins are only reported to the mode controller, while the deciding one is
 * played on the board by WinAMatch. Both tests begin the OfferRun first, then count wins, then
 * play.
 */
using KivoChess.Chess;
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

public sealed class RateUsAfterWinTests
{
    private const string AdText = "Nothing for sale here";
    /// <summary>
    /// White mates with the rook from a1 to a8, since the black king on g8 is shut in by its own
    /// pawns.
    /// </summary>
    private const string MateInOne = "6k1/5ppp/8/8/8/8/5PPP/R5K1 w - - 0 1";

    [Theory]
    [InlineData(4, true)] // the game asks after the fifth win
    [InlineData(3, false)]
    public void The_rating_question_follows_the_result_and_replaces_the_ad(int winsBefore, bool isAsked)
    {
        using var offer = new OfferRun();
        offer.Begin();
        for (var i = 0; i < winsBefore; i++)
            MatchPlayer.Service<GameModeController>().OnLevelCompleted(null);
        // This is the fifth win when winsBefore is 4, and the fourth when it is 3.
        WinAMatch(offer, DifficultyType.Expert);
        offer.Run.Seconds(8);
        Assert.Equal(isAsked, offer.Run.Shown<RateUsWindowView>());
        Assert.Equal(!isAsked, offer.Run.World.All<Label>().Any(static label => label.Text == AdText));
        if (!isAsked)
            return;
        offer.Run.Back(); // has no effect, because the question closes only after an answer
        offer.Run.Tap("RateUs/Frame/Card/No");
        offer.Run.Seconds(1);
        Assert.False(offer.Run.Shown<RateUsWindowView>());
        Assert.False(OfferRun.IsLocked);
    }

    [Fact]
    public void The_rating_question_appears_after_the_popup_for_a_new_difficulty()
    {
        using var offer = new OfferRun();
        offer.Begin();
        for (var i = 0; i < 4; i++)
            MatchPlayer.Service<GameModeController>().OnLevelCompleted(null);
        WinAMatch(offer, DifficultyType.Easy);
        offer.Run.Until(offer.Run.Shown<DifficultyUnlockedWindow>);
        // The pause gives the question time to appear too early, so that the next check means
        // something.
        offer.Run.Seconds(3);
        Assert.False(offer.Run.Shown<RateUsWindowView>());
        offer.Run.Tap("DifficultyUnlocked/Frame/Card/Refuse");
        offer.Run.Until(offer.Run.Shown<RateUsWindowView>);
    }

    private static void WinAMatch(OfferRun offer, DifficultyType highestUnlocked)
    {
        MatchPlayer.Service<ProgressProvider>().HighestDifficultyUnlocked = highestUnlocked;
        // Without a save and with one win to finish, a single mate ends the whole match.
        MatchPlayer.Service<GameSaveProvider>().DeleteSave();
        MatchPlayer.Service<MatchSaveProvider>().DeleteMatch();
        MatchPlayer.Service<GameOptionsProvider>().SetWinsToFinish(1);
        MatchPlayer
            .Service<GameModeController>()
            .RequestGameStart(new DefaultGameData(GameMode.Default, new(1, "", MateInOne)));
        offer.Run.Seconds(2);
        offer.Run.Until(() => offer.Player.MayMove);
        offer.Break("None");
        offer.Player.Move();
    }
}
