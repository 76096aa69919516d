/*
 * Checks how pictures behave when they are oversized, disposed of or made from unreadable bytes.
 * They are made from raw pixels or encoded data, shown by an image on a sheet, and judged by the
 * colours read back. For damaged data, Load gives a visible mark instead, while FromImage throws
 * InvalidDataException.
 */
using System.Buffers.Binary;
using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine.Tests.Drawing;

public sealed class PictureTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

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
        // The box starts at x -4450, so three quarters of its 6000 units end at -4450 + 4500 = 50,
        // the middle of the sheet.
        _sheet.Box(50 - 4500, -2000, 6000, 4000).Add<Image>().Picture = Picture.FromPixels(columns, 1, pixels);
        _sheet.Draw();
        Assert.Equal((Color.Parse("FF0000"), Color.Parse("00FF00")), (_sheet[10, 50], _sheet[90, 50]));
    }

    [Fact]
    public void A_disposed_picture_shows_nothing_and_causes_no_error()
    {
        var image = _sheet.Fill(Color.White);
        image.Picture = Picture.Missing("soon gone");
        _sheet.Draw();
        image.Picture.Dispose();
        // A second Dispose must not throw either.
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
        // The product is a long, of which the cast keeps the low 32 bits, so neighbouring pixels
        // get unlike colours.
        for (var i = 0; i < 64 * 64; i++)
            bitmap.SetPixel(i % 64, i / 64, new((uint)(i * 2654435761)));
        var good = bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray();
        Assert.Equal(new Vector2(64), Picture.FromImage(good).Size);
        Assert.Throws<InvalidDataException>(() => Picture.FromImage(good.AsSpan(0, good.Length / 2)));
        Assert.Throws<InvalidDataException>(() => Picture.FromImage([]));
        Assert.Throws<InvalidDataException>(() => Picture.FromImage("GIF89a"u8));

        // Changes the header, so that the image would need more memory than there is.
        BinaryPrimitives.WriteInt32BigEndian(good.AsSpan(16), 1 << 20);
        // A PNG stores its width at byte 16 and its height at byte 20, both big-endian. At four
        // bytes a pixel, 2^20 by 2^20 pixels would take 4 TiB.
        BinaryPrimitives.WriteInt32BigEndian(good.AsSpan(20), 1 << 20);
        Assert.Throws<InvalidDataException>(() => Picture.FromImage(good));
    }
}
