/*
 * Plays a countdown ring inside a running menu and collects the whole seconds it reports, to check
 * pausing, the end, and durations that are already over.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class ProgressBarAnimationTests
{
    [Fact]
    public void A_countdown_pauses_while_it_is_hidden()
    {
        using var run = MatchPlayer.Start();
        run.Until(() => run.Scene == "Menu");
        List<int> seconds = [];
        var countdown = run.World.Assets.Load<ProgressBarAnimation>("spares/progress-ring").Copy();
        countdown.OnCurrentSeconds = seconds.Add;
        countdown.Play(totalSeconds: 4, startSeconds: 1);
        run.Seconds(1.5);
        // The countdown started at 1 and now stands at 2.5 of 4. If it went on while hidden, the
        // next five seconds would end it.
        countdown.Node.Active = false;
        run.Seconds(5);
        Assert.Equal([2], seconds);
        Assert.True(countdown.IsPlay);
        countdown.Node.Active = true;
        run.Seconds(5);
        Assert.Equal([2, 3, 4], seconds);
        Assert.False(countdown.IsPlay);

        countdown.Play(totalSeconds: 3, startSeconds: 5); // ends at once, because it starts after its end
        countdown.Play(totalSeconds: 0, startSeconds: 0);
        run.Seconds(3);
        // Neither call has reported a second, and a total of zero does not leave the countdown
        // playing.
        Assert.Equal(3, seconds.Count);
        Assert.False(countdown.IsPlay);
    }
}
