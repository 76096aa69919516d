/*
 * Checks the renderer's cache of rasters, the images made of a picture for the sizes at which it
 * is shown. Two tests draw growing sprites frame by frame and count the rasters that hold an
 * image; the third calls the cache directly and so has to end each frame itself.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class RastersTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    private Rasters Rasters => _sheet.World.Renderer.Rasters;

    [Fact]
    public void A_growing_picture_is_stretched_and_becomes_sharp_when_its_size_is_final()
    {
        Picture[] pictures = [Picture.Missing("a"), Picture.Missing("b")];
        var board = new Node("board");
        for (var i = 0; i < 10; i++)
        {
            var sprite = new Node("piece", board).Add<Sprite>();
            sprite.Picture = pictures[i % 2];
            sprite.Size = new(10);
            sprite.Node.Position = new(5 + 9 * i, 50, 0);
        }
        _sheet.Draw();
        // Ten sprites share two pictures at one size, so one raster for each picture is enough.
        Assert.Equal(2, Made());
        for (var i = 1; i <= 20; i++)
        {
            board.Scale = new(1 + i * 0.02f);
            _sheet.Draw();
            Assert.Equal(2, Made());
        }
        // The first frame in which the scale stays the same adds a sharp raster for each picture
        // to the two stretched ones.
        _sheet.Draw();
        Assert.Equal(4, Made());
        _sheet.Draw();
        Assert.Equal(4, Made());

        // Images that go unused for long are dropped, which leaves only the two sharp ones.
        for (var i = 0; i < 700; i++)
            _sheet.Draw();
        Assert.Equal(2, Made());

        int Made() => pictures.Sum(picture => picture.Rasters.Count(raster => raster.Image is not null));
    }

    [Fact]
    public void A_picture_that_grows_from_nothing_is_not_blurred()
    {
        var sprite = new Node("star").Add<Sprite>();
        sprite.Picture = Picture.Missing("star");
        sprite.Size = new(80);
        for (var i = 0; i <= 20; i++)
        {
            sprite.Node.Scale = new(i / 20f);
            _sheet.Draw();
            // At scale 0 there is nothing to see. At i = 10 the star is 40 wide, so some raster
            // must be at least 27 pixels wide.
            if (i > 0)
                Assert.Contains(sprite.Picture.Rasters, raster =>
                    raster.Image is { } image && image.Width * 1.5f >= 80 * i / 20f
                );
        }
        Assert.InRange(sprite.Picture.Rasters.Count(raster => raster.Image is not null), 2, 8);
    }

    [Fact]
    public void Cached_images_exceed_their_memory_limit_only_if_the_current_frame_needs_them()
    {
        var picture = Picture.Missing("large");
        Rasters.NeverStretches = true;
        for (var side = 1000; side <= 3000; side += 100)
        {
            Rasters.Get(picture, side, 1000, out _);
            Rasters.EndFrame();
            Assert.InRange(Rasters.Bytes, 1, 64 << 20);
        }
        picture.Dispose();
        for (var i = 0; i < 60; i++)
            Rasters.EndFrame();
        Assert.Equal(0, Rasters.Bytes);
    }
}
