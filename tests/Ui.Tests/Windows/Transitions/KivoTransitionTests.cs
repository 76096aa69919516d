/*
 * Opens a window with a slide and goes back with another, comparing the content's offset with the
 * distance expected for the direction.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Windows;

public sealed class KivoTransitionTests
{
    [Theory]
    [InlineData(KivoTransitionDirection.FromLeftToRight, 1, 0)]
    [InlineData(KivoTransitionDirection.FromRightToLeft, -1, 0)]
    [InlineData(KivoTransitionDirection.UpToDown, 0, -1)]
    [InlineData(KivoTransitionDirection.DownToUp, 0, 1)]
    public void A_window_slides_in_the_given_direction(KivoTransitionDirection direction, int x, int y)
    {
        using var run = TestRun.Start<Stage>();
        Stage.Manager.Open<Page>();
        Stage.Manager.Open<Once>(new KivoTransition(KivoTransitionType.Forward, direction));
        var content = run.Find<Box>("OneOffView/Content");
        // FromRightToLeft gives (-width, 0): the content starts one width to the right, at -way,
        // and ends at zero. Going back moves it on to way.
        var way = content.Size * new Vector2(x, y);
        Assert.Equal(-way, content.Offset);
        run.Seconds(0.5);
        Assert.Equal(Vector2.Zero, content.Offset);

        Vector2 farthest = default;
        Stage.Manager.Back(new KivoTransition(KivoTransitionType.Back, direction));
        for (var frame = 0; frame < 30; frame++)
        {
            run.Frames(1);
            if (content.Offset.Length() > farthest.Length())
                farthest = content.Offset;
        }
        // The offset is sampled once per frame, so the last step may be missed; 2 percent of the
        // distance is allowed.
        Assert.True((way - farthest).Length() < way.Length() / 50, $"It went {farthest} instead of {way}");
    }
}
