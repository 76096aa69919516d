namespace KivoChess.Engine.Tests.Drawing;

public sealed class ParticlesTests
{
    /// <summary>Tests compare pictures, so the confetti must not depend on the frames before it.</summary>
    [Fact]
    public void Confetti_flies_the_same_way_in_each_test()
    {
        using var run = TestRun.Start(static _ => { });
        run.World.Camera.HalfHeight = 300;
        var confetti = new Box("confetti").Add<Particles>();
        var first = Look();
        Assert.NotEqual(first, Look());
        confetti.Play();
        Assert.Equal(first, Look());

        byte[] Look()
        {
            run.Seconds(1);
            using var picture = run.World.Renderer.TakePicture(200, 400);
            return picture.ToPng();
        }
    }
}
