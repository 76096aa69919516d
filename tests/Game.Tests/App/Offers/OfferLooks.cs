/*
 * Takes pictures of the undo offer and of the rating window, in light and dark. It makes no
 * comparison of its own; the names tell the cases apart, such as offer-phone-short-en-dark.
 */
using KivoChess.Engine;
using KivoChess.Game.Tests.Match;
using KivoChess.Offers;

namespace KivoChess.Game.Tests.Offers;

public sealed class OfferLooks
{
    [Theory]
    [InlineData("phone-short", "en", false)]
    [InlineData("phone-short", "en", true)]
    public void The_offer(string device, string language, bool dark)
    {
        using var run = MatchPlayer.Start(DeviceProfile.Named(device), new() { Language = language, Dark = dark });
        var player = new MatchPlayer(run);
        player.StartFromMenu();
        // Without undoes the button opens the offer; otherwise it would just take back the move.
        MatchPlayer.Service<GameProfileManager>().UndoCount = 0;
        player.Move();
        run.Until(() => player.MayMove);
        run.Tap("UndoButton");
        run.Seconds(1);
        run.Picture($"offer-{device}-{language}{(dark ? "-dark" : "")}");
        MatchPlayer.Service<RateUsController>().ShowRateDialogForced(RateUsAnalytics.Placement.core);
        run.Seconds(1);
        run.Picture($"rate-{device}-{language}{(dark ? "-dark" : "")}");
    }
}
