/*
 * Opens the undo offer and the rating window in seven languages on three devices, and measures
 * every visible label. One run serves all languages of a device, so each window has to be closed
 * before the next is opened.
 */
using KivoChess.Engine;
using KivoChess.Offers;

namespace KivoChess.Game.Tests;

public sealed class OfferTextTests
{
    /// <summary>Minimum scale of the letters. Labels may shrink their text a little.</summary>
    private const float Smallest = 0.85f;

    [Theory]
    [InlineData("phone")]
    [InlineData("phone-short")]
    [InlineData("tablet")]
    public void Every_text_fits_into_its_label(string device)
    {
        using var offer = new OfferRun(
            DeviceProfile.Named(device),
            options: new() { Reachability = Reachability.Local }
        );
        offer.Begin();
        var run = offer.Run;
        var undo = run.World.Assets.Load<RewardedManagerSettings>("data/rewarded").RewardedItems[0];
        foreach (var language in new[] { "en", "de", "es", "fr", "pt", "ru", "ar" })
        {
            run.ChangeSystemSettings(language);
            // OfferRun starts with videos that are not ready. Without the first question the tap
            // therefore shows the popup for a missing video, whose texts are checked as well.
            foreach (var asksFirst in new[] { true, false })
            {
                undo.ShowPopup = asksFirst;
                run.Tap("TakeBack/Undo");
                run.Seconds(0.5);
                Check(run.Find<Box>("RewardedPopup/Card"));
                run.Tap("CancelButton");
                run.Until(() => !run.Shown<RewardedPopupVc>());
            }
            MatchPlayer.Service<RateUsController>().ShowRateDialogForced(RateUsAnalytics.Placement.core);
            run.Seconds(0.5);
            Check(run.Find<Box>("RateUs/Frame/Card"));
            run.Tap("RateUs/Frame/Card/No");
            run.Until(() => !run.Shown<RateUsWindowView>());
        }
    }

    private static void Check(Box card)
    {
        // Labels that are switched off are skipped, as they may be empty or too long without being
        // seen.
        foreach (var label in card.AllBelow<Label>().Where(static label => label.On))
        {
            Assert.NotEqual("", label.Text);
            // Wrapped text runs out of height, text on a single line out of width.
            var (room, wanted) = label.Wrap
                ? (label.Box.Size.Y, label.PreferredHeight)
                : (label.Box.Size.X, label.PreferredWidth);
            // With room for 94, a text that wants 110 passes, as 110 * 0.85 = 93.5. One that wants
            // 120 needs 102 and fails. The extra 0.5 allows for rounding.
            Assert.True(wanted * Smallest <= room + 0.5f, $"'{label.Text}' has {room} of {wanted}");
        }
    }
}
