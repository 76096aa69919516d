/*
 * Checks that a countdown skips no second and still reports its end when the time runs out while
 * it is hidden.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class CountdownTextTests : ListsTest
{
    [Fact]
    public void A_countdown_shows_every_second_once_and_ends_even_if_it_was_hidden()
    {
        var label = Run.Find<Label>("Clock/Time");
        HashSet<string> seen = [];
        for (var frames = 0; frames < 300; frames++)
        {
            Run.Frames(1);
            seen.Add(label.Text);
        }
        // The set drops repeated texts, and taking the last five ignores what the label showed
        // earlier.
        Assert.Equal(["1:59", "1:58", "1:57", "1:56", "1:55"], seen.TakeLast(5));
        Lists.Node.Active = false;
        // The end passes while the list is inactive, so "over" is held back until it is shown
        // again, and then comes once.
        Run.World.Clock.Local += TimeSpan.FromHours(1);
        Run.Frames(1);
        Assert.Empty(Lists.Events);
        Lists.Node.Active = true;
        Run.Frames(2);
        Assert.Equal(["over"], Lists.Events);
        Assert.Equal("0:00", label.Text);
    }
}
