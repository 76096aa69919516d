/*
 * Starts four fades of the blackout, each 0.3 seconds long but cut off after 0.1 by the next, in
 * alternating types.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

public sealed class TransitionWindowBehaviourTests
{
    [Fact]
    public void Interrupted_darkening_keeps_its_full_opacity()
    {
        using var run = TestRun.Start<Stage>();
        Stage.Manager.Open<Page>();
        var (page, blackout) = (
            run.Find<TransitionWindowBehaviour>("PlainView"),
            run.Find<Image>("PlainView/Blackout")
        );
        var strength = blackout.Color.A;
        for (var fade = 0; fade < 4; fade++)
        {
            page.PlayContentBlackoutFade((KivoTransitionType)(fade % 2), 0.3f, AnimationUtils.DefaultCurve);
            run.Seconds(0.1);
            Assert.NotEqual(strength, blackout.Color.A);
        }
        // Lets the last fade end. The image must then be inactive with its first alpha, not one
        // from halfway through.
        run.Seconds(0.5);
        Assert.Equal((strength, false), (blackout.Color.A, blackout.Node.Active));
    }
}
