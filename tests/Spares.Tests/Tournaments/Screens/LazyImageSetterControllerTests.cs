using System.Numerics;
using KivoChess.Engine;
using KivoChess.Tournaments;

namespace KivoChess.Spares.Tests;

/// <summary>Checks components for other designs of the tournament screens.</summary>
public sealed class LazyImageSetterControllerTests
{
    [Fact]
    public void A_picture_is_in_memory_only_while_it_is_shown()
    {
        using var run = TestRun.Start(static _ => { });
        var image = new Box("Cup", run.World.Root).Add<Image>();
        var cup = new Asset<Picture>(run.World.Assets.Shipped, "icons/cup");
        var lazy = image.Node.Add<LazyImageSetterController>();
        Fields.Set(lazy, "lazyImages", new List<LazyImageSpriteSetter> { new(cup, image) });
        lazy.Show();
        var shown = image.Picture;
        Assert.Same(cup.Value, shown);
        lazy.Hide();
        Assert.Null(image.Picture);
        Assert.NotSame(shown, cup.Value);

        var single = image.Node.Add<LazySpriteSetter>();
        Fields.Set(single, "sprite", cup);
        Fields.Set(single, "image", image);
        run.Frames(1);
        shown = image.Picture;
        Assert.Same(cup.Value, shown);
        single.Node.Destroy();
        Assert.NotSame(shown, cup.Value);
    }

    [Theory]
    [InlineData("phone", 335, 335)]
    [InlineData("tablet", 400, 200)]
    public void A_page_shrinks_on_a_narrow_phone(string device, float width, float height)
    {
        using var run = TestRun.Start(
            static world =>
            {
                var screen = new Box("Screen", world.Root);
                screen.Add<Canvas>();
                var card = new Box("Card", screen) { Active = false, ExtraSize = new(400, 200) };
                var scaler = card.Add<ScalerPaginationElement>();
                Fields.Set(scaler, "preferredWidth", 1000f);
                Fields.Set(scaler, "isProportional", true);
                card.Active = true;
            },
            DeviceProfile.Named(device)
        );
        run.Frames(1);
        Assert.Equal(new Vector2(width, height), run.Find<Box>("Screen/Card").Size);
    }

    [Fact]
    public void Particles_change_their_size_when_a_tablet_is_rotated()
    {
        using var run = MatchPlayer.Start(DeviceProfile.Tablet);
        run.Until(() => run.Scene == "Menu");
        var particles = new Box("Particles", run.Find<Node>("MainMenu"));
        particles.Add<TournamentsParticlesLayoutComponent>();
        Assert.Equal((new(0, -32), new(1.4f, 1.5f)), (particles.Offset, particles.Scale));
        run.Rotate();
        Assert.Equal(new(1.25f, 1.3f), particles.Scale);
    }
}
