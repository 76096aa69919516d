/*
 * Checks that two components, one driven by Show and Hide and one by the life of its node, hold a
 * picture only while it is needed.
 */
using KivoChess.Engine;
using KivoChess.Tournaments;

namespace KivoChess.Spares.Tests;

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
        // Reading Value after a release gives a new object. The same object would mean that the
        // first picture was kept.
        Assert.NotSame(shown, cup.Value);

        var single = image.Node.Add<LazySpriteSetter>();
        Fields.Set(single, "sprite", cup);
        Fields.Set(single, "image", image);
        // The setter gets its fields after it was added, so a frame must pass before it fills the
        // image.
        run.Frames(1);
        shown = image.Picture;
        Assert.Same(cup.Value, shown);
        single.Node.Destroy();
        Assert.NotSame(shown, cup.Value);
    }
}
