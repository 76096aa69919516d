/*
 * Presses and releases a gallery button and checks the scale and opacity of its face at points in
 * between: shrinking is over after 0.1 seconds, growing back after 0.2.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class PressButtonTests
{
    [Fact]
    public void A_pressed_button_shrinks_and_grows_back_more_slowly()
    {
        using var run = GalleryRun.Start();
        run.Seconds(0.5);
        var face = run.Find<Node>("Buttons/Loading/Face");
        var edge = run.Find<Box>("Buttons/Loading");
        // The finger touches one unit inside the left edge. At a scale of 0.98 a button 200 wide
        // loses 2 on each side, which would leave the finger outside.
        run.Press(new Vector3(Vector2.Transform(new Vector2(edge.Rect.Left + 1, 0), edge.ToWorld), 0));
        run.Seconds(0.05);
        Assert.InRange(face.Scale.X, 0.981f, 0.999f);
        run.Seconds(0.05);
        for (var i = 0; i < 30; i++) // stays pressed, although the finger is outside of the shrunken button
        {
            run.Frames(1);
            Assert.Equal((0.98f, 0.92f), (face.Scale.X, face.Get<Group>()!.Opacity));
        }
        run.World.Input.Leave();
        run.Seconds(0.1);
        // The same 0.1 seconds that completed the press are not enough for the way back.
        Assert.InRange(face.Scale.X, 0.981f, 0.9999f);
        run.Seconds(0.1);
        Assert.Equal((1, 1), (face.Scale.X, face.Get<Group>()!.Opacity));
    }
}
