/*
 * Gives drawing tests a small world and a bitmap in memory onto which its renderer draws. Tests
 * add boxes and images, call Draw, and then read colours through the indexer, which shows what the
 * last Draw left behind.
 */
using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine.Tests.Drawing;

/// <summary>A world of 100 x 100 units, drawn onto as many pixels. (0, 0) is the lower left corner of both.</summary>
internal sealed class Sheet : IDisposable
{
    private readonly SKBitmap _bitmap;
    private readonly SKCanvas _canvas;
    private readonly float _zoom;

    public Sheet(float zoom = 1)
    {
        _zoom = zoom;
        _bitmap = new(new SKImageInfo((int)(100 * zoom), (int)(100 * zoom), SKColorType.Rgba8888, SKAlphaType.Premul));
        _canvas = new(_bitmap);
        World = new(new());
        World.Camera.Pixels = new(100);
        World.Camera.HalfHeight = 50;
        // With a half height of 50, this centre makes the view reach from 0 to 100.
        World.Camera.Position = new(50, 50, 0);
    }

    public World World { get; }

    /// <summary>
    /// With pivot and anchors at zero, the offset is the distance from the parent's lower left
    /// corner, and the extra size is the whole size.
    /// </summary>
    public Box Box(float x, float y, float width, float height, Node? parent = null) =>
        new("box", parent ?? World.Scenes.Root)
        {
            Pivot = Vector2.Zero,
            Anchors = new(Vector2.Zero, Vector2.Zero),
            ExtraSize = new(width, height),
            Offset = new(x, y),
        };

    public Image Fill(Color color, float x = 0, float y = 0, float width = 100, float height = 100, Node? parent = null)
    {
        var image = Box(x, y, width, height, parent).Add<Image>();
        image.Color = color;
        return image;
    }

    public void Draw()
    {
        _canvas.Clear(new(World.Camera.Background.ToArgb()));
        World.Renderer.Draw(_canvas, new(_bitmap.Width, _bitmap.Height));
    }

    /// <summary>Returns the colour of the pixel whose lower left corner is at this point of the world.</summary>
    public Color this[float x, float y]
    {
        get
        {
            // Rows of a bitmap count from the top, so at zoom 1 a y of 0 reads row 99.
            var pixel = _bitmap.GetPixel((int)(x * _zoom), _bitmap.Height - 1 - (int)(y * _zoom));
            return Color.FromBytes(pixel.Red, pixel.Green, pixel.Blue, pixel.Alpha);
        }
    }

    public void Dispose()
    {
        World.Dispose();
        // The canvas goes before the bitmap that it draws on.
        _canvas.Dispose();
        _bitmap.Dispose();
    }
}
