/*
 * Checks that particles repeat exactly: a picture taken one second after Play equals the one taken
 * a second after the start, byte for byte.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class Confetti
{
    /// <summary>Otherwise kept pictures change with every frame that a start gains or loses.</summary>
    [Fact]
    public void Confetti_flies_the_same_way_in_each_test()
    {
        using var run = TestRun.Start(static _ => { });
        run.World.Camera.Size = 300;
        var confetti = new Box("confetti").Add<Particles>();
        var first = Look();
        Assert.NotEqual(first, Look());
        confetti.Play();
        Assert.Equal(first, Look());

        byte[] Look()
        {
            // Each look moves time on, so two in a row show different moments.
            run.Seconds(1);
            using var picture = run.World.Renderer.TakePicture(200, 400);
            return picture.ToPng();
        }
    }
}
