using System.Buffers.Binary;
using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine.Tests.Drawing;

public sealed class PictureTests : IDisposable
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
        Assert.Equal(2, Made());
        for (var i = 1; i <= 20; i++)
        {
            board.Scale = new(1 + i * 0.02f);
            _sheet.Draw();
            Assert.Equal(2, Made());
        }
        _sheet.Draw();
        Assert.Equal(4, Made());
        _sheet.Draw();
        Assert.Equal(4, Made());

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

    /// <summary>
    /// The picture is red, with a green right quarter. With a wrong shape or size, the border between the colours would
    /// be elsewhere.
    /// </summary>
    [Fact]
    public void A_picture_that_is_too_large_for_an_image_is_neither_squeezed_nor_smaller_than_its_box()
    {
        const int columns = 400;
        var pixels = new byte[columns * 4];
        for (var i = 0; i < columns; i++)
            (pixels[4 * i], pixels[4 * i + 1], pixels[4 * i + 3]) =
                i < 300 ? ((byte)255, (byte)0, (byte)255) : ((byte)0, (byte)255, (byte)255);
        _sheet.Box(50 - 4500, -2000, 6000, 4000).Add<Image>().Picture = Picture.FromPixels(columns, 1, pixels);
        _sheet.Draw();
        Assert.Equal((Color.Parse("FF0000"), Color.Parse("00FF00")), (_sheet[10, 50], _sheet[90, 50]));
    }

    [Fact]
    public void A_drawing_can_continue_beyond_its_frame_on_both_sides()
    {
        using var recorder = new SKPictureRecorder();
        using var paint = new SKPaint { Color = SKColors.White };
        recorder.BeginRecording(SKRect.Create(20, 20)).DrawRect(-100, 0, 220, 20, paint);
        using var drawing = recorder.EndRecording();
        using var data = drawing.Serialize();
        var box = _sheet.Box(40, 40, 20, 20);
        var beside = box.Add<Continuation>();
        box.Add<Image>().Picture = Picture.FromDrawing(data.ToArray());
        _sheet.Draw();
        Assert.All((float[])[17, 22, 30, 39, 40, 50, 59, 60, 66, 82], x => Assert.Equal(Color.White, _sheet[x, 50]));
        Assert.Equal(Color.Black, _sheet[50, 62]);
        beside.Enabled = false;
        _sheet.Draw();
        Assert.Equal((Color.Black, Color.White, Color.Black), (_sheet[38, 50], _sheet[50, 50], _sheet[62, 50]));
    }

    /// <summary>
    /// With edges of their own, the copies would leave a gap or overlap by one pixel at most of these sizes.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1 / 3f)]
    public void Copies_beside_a_translucent_picture_have_no_visible_edges(float part)
    {
        var box = _sheet.Box(40, 40, 20, 20);
        var image = box.Add<Image>();
        image.Picture = Picture.FromPixels(1, 1, [255, 255, 255, 128]);
        var copies = box.Add<SideCopies>();
        (copies.Part, copies.Reach) = (part, 80);
        for (var size = 10f; size < 24; size += 0.23f)
        {
            box.ExtraSize = new(size, 20);
            _sheet.Draw();
            _sheet.Draw(); // the first picture of a new size is only a stretched one
            var color = _sheet[50, 50];
            Assert.NotEqual(Color.Black, color);
            Assert.All(Enumerable.Range(0, 100), x => Assert.Equal(color, _sheet[x, 50]));
        }
    }

    [Fact]
    public void A_translucent_picture_with_a_backing_hides_what_is_behind_it()
    {
        _sheet.Fill(Color.Parse("FF0000"), width: 50);
        var image = _sheet.Fill(Color.White.WithAlpha(0.5f));
        image.Picture = Picture.FromPixels(1, 1, [0, 0, 255, 255]);
        image.Backing = Color.White;
        _sheet.Draw();
        Assert.Equal((_sheet[10, 50], _sheet[90, 50]), (_sheet[90, 50], Color.Parse("8080FF")));
    }

    [Fact]
    public void A_disposed_picture_shows_nothing_and_causes_no_error()
    {
        var image = _sheet.Fill(Color.White);
        image.Picture = Picture.Missing("soon gone");
        _sheet.Draw();
        image.Picture.Dispose();
        image.Picture.Dispose();
        _sheet.Draw();
        for (var i = 0; i < 100; i += 3)
            Assert.Equal(Color.Black, _sheet[i, i]);
    }

    [Fact]
    public void Damaged_pictures_are_logged_once_and_replaced_by_a_visible_mark()
    {
        var log = new List<string>();
        _sheet.World.Log.Written += line => log.Add(line.Text);
        var picture = Picture.Load("art/knight", "skiapict, or not"u8);
        _sheet.World.Frame();
        Assert.Contains("art/knight", Assert.Single(log));
        _sheet.Fill(Color.White).Picture = picture;
        _sheet.Draw();
        Assert.NotEqual(Color.Black, _sheet[50, 50]);
    }

    [Fact]
    public void Hostile_images_cause_an_exception()
    {
        using var bitmap = new SKBitmap(64, 64);
        for (var i = 0; i < 64 * 64; i++)
            bitmap.SetPixel(i % 64, i / 64, new((uint)(i * 2654435761)));
        var good = bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        Assert.Equal(new Vector2(64), Picture.FromImage(good).Size);
        Assert.Throws<InvalidDataException>(() => Picture.FromImage(good.AsSpan(0, good.Length / 2)));
        Assert.Throws<InvalidDataException>(() => Picture.FromImage([]));
        Assert.Throws<InvalidDataException>(() => Picture.FromImage("GIF89a"u8));

        // Changes the header, so that the image would need more memory than there is.
        BinaryPrimitives.WriteInt32BigEndian(good.AsSpan(16), 1 << 20);
        BinaryPrimitives.WriteInt32BigEndian(good.AsSpan(20), 1 << 20);
        Assert.Throws<InvalidDataException>(() => Picture.FromImage(good));
    }
}
