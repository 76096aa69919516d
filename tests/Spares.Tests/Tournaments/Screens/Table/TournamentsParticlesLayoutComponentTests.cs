/*
 * Checks that the component moves and scales its node as soon as it is added, without a frame in
 * between, and picks a smaller scale after a rotation.
 */
using KivoChess.Engine;
using KivoChess.Tournaments;

namespace KivoChess.Spares.Tests;

public sealed class TournamentsParticlesLayoutComponentTests
{
    [Fact]
    public void Particles_change_their_size_when_a_tablet_is_rotated()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        // The particles need the node of the menu as their parent.
        run.Until(() => run.Scene == "Menu");
        var particles = new Box("Particles", run.Find<Node>("MainMenu"));
        particles.Add<TournamentsParticlesLayoutComponent>();
        Assert.Equal((new(0, -32), new(1.4f, 1.5f)), (particles.Offset, particles.Scale));
        run.Rotate();
        Assert.Equal(new(1.25f, 1.3f), particles.Scale);
    }
}
