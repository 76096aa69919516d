/*
 * Sets the counts of the two bars for lives, hearts and crosses, faster than they can animate and
 * checks what they show once they are at rest. Both are added to the menu of the running game by
 * MenuWidget.
 */
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class LivesBarTests
{
    [Fact]
    public void Hearts_show_the_right_number_even_after_quick_changes()
    {
        using var run = MenuWidget.Start<LivesBarHearts>("spares/lives-hearts", out var bar);
        // Three counts follow each other after 0.05, 0.2 and 0.1 seconds, so the later ones arrive
        // while hearts may still be changing.
        foreach (
            var (count, seconds) in (ReadOnlySpan<(int, double)>)[(3, 1), (5, 0.05), (2, 0.2), (4, 0.1), (1, 1), (5, 2)]
        )
        {
            bar.SetCount(count);
            run.Seconds(seconds);
            // Only counts that had at least a second to settle are checked.
            if (seconds < 1)
                continue;
            for (var i = 1; i <= 5; i++)
            {
                Assert.Equal(i <= count, run.Find<Image>($"Heart{i}/Full").Enabled);
                Assert.Equal(i > count, run.Find<Image>($"Heart{i}/Empty").Enabled);
                // Whichever picture is visible must have its normal scale again, within 0.001.
                Assert.Equal(1, run.Find<Box>($"Heart{i}/{(i <= count ? "Full" : "Empty")}").Scale.X, 0.001f);
            }
        }
        // Six is one more than there are hearts.
        Assert.Throws<ArgumentOutOfRangeException>(() => bar.SetCount(6));
    }

    [Fact]
    public void Each_error_turns_one_cross_red()
    {
        using var run = MenuWidget.Start<LivesBarCrosses>("spares/lives-crosses", out var bar);
        bar.SetCount(2);
        // The count is a total and not an addition, so two crosses are red and not all three.
        bar.SetCount(2);
        run.Seconds(0.5);
        Assert.Equal(2, Reds());
        // More errors than crosses are allowed here, and the reset shortly after must still clear
        // them all.
        bar.SetCount(5);
        run.Seconds(0.1);
        bar.SetCount(0);
        run.Seconds(0.5);
        Assert.Equal(0, Reds());

        int Reds() => Enumerable.Range(1, 3).Count(i => run.Find<Node>($"Crosses/Red{i}").Active);
    }
}
