/*
 * Opens one question after another on a tablet and checks that the centre of each card lies in the
 * middle of the window, upright and turned. The steps form one path, so each question has to be
 * closed before the next can be reached.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

public sealed class QuestionPlaceTests
{
    private const float TolerancePixels = 1;

    [Fact]
    public void Every_question_opens_in_the_middle_of_the_window()
    {
        using var offer = new OfferRun(DeviceProfile.Tablet, ads: false);
        offer.Begin();
        var run = offer.Run;

        run.Tap("TakeBack/Undo");
        AssertInMiddle("RewardedPopup/Card");
        // In this run without ads the video button leads to the Pause card, which lies over the
        // first popup, so both are cancelled in turn.
        run.Tap("VideoButton");
        AssertInMiddle("Pause/Card");
        run.Tap("Pause/Card/Cancel");
        run.Tap("CancelButton");
        run.Until(() => !run.Shown<RewardedPopupVc>());

        MatchPlayer.Service<RateUsController>().ShowRateDialogForced(RateUsAnalytics.Placement.core);
        AssertInMiddle("RateUs/Frame/Card");
        run.Tap("RateUs/Frame/Card/No");
        run.Until(() => !run.Shown<RateUsWindowView>());

        offer.Player.Leave();
        run.Tap("Sheet/NewGame");
        AssertInMiddle("ConfirmNewGame/Frame/Card");
        run.Tap("ConfirmNewGame/Frame/Card/Confirm");
        AssertInMiddle("Difficulty/Safe/Panel");

        void AssertInMiddle(string card)
        {
            run.Seconds(1);
            // Two passes turn the screen twice, so it ends as it began.
            for (var turns = 0; turns < 2; turns++, run.Rotate())
            {
                var box = run.Find<Box>(card);
                // The centre goes from the card's own space to the world and then to pixels, to be
                // comparable with the window.
                var middle = run.World.Camera.ToPixels(new(Vector2.Transform(box.Rect.Center, box.ToWorld), 0));
                Assert.True(
                    Vector2.Distance(run.World.Screen.Pixels / 2, middle) < TolerancePixels,
                    $"{card} is at {middle} in a window of {run.World.Screen.Pixels}"
                );
            }
        }
    }
}
