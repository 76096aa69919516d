/*
 * Checks UIGradient by its pixels and UIGradientUtils by its numbers. The tests draw a box of 40
 * by 20, and Brightness reads the picture at a position from 0 to 1, with y pointing up.
 * Properties are changed between pictures without running a frame, so each picture must already
 * show the new values.
 */
using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class UIGradientTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();

    public void Dispose() => _run.Dispose();

    [Theory]
    [InlineData(0, 0.5f, 1f)] // first colour at the top
    [InlineData(90, 1f, 0.5f)] // first colour on the right
    public void A_gradient_has_the_direction_of_its_angle(float angle, float x, float y)
    {
        var box = new Box("Tinted") { ExtraSize = new(40, 20) };
        box.Add<Image>();
        var tint = box.Add<UIGradient>();
        tint.Color1 = Color.Black;
        tint.Color2 = Color.White;
        tint.Angle = angle;
        using var picture = _run.World.Renderer.TakePicture(box, 40, 20);
        // The given point shows the first colour and the point opposite shows the second: for an
        // angle of 0 these are (0.5, 1) at the top and (0.5, 0) at the bottom.
        Assert.True(
            Brightness(picture, new(x, y)) < 20 && Brightness(picture, new Vector2(1) - new Vector2(x, y)) > 235
        );
        tint.Color1 = Color.White;
        using var changed = _run.World.Renderer.TakePicture(box, 40, 20);
        Assert.True(Brightness(changed, new(x, y)) > 235);
        tint.Color1 = Color.Black;
        // Without the gradient the plain image is drawn, which is white.
        tint.Enabled = false;
        using var plain = _run.World.Renderer.TakePicture(box, 40, 20);
        Assert.True(Brightness(plain, new(x, y)) > 235);
        tint.Enabled = true;
        using var again = _run.World.Renderer.TakePicture(box, 40, 20);
        Assert.True(Brightness(again, new(x, y)) < 20);
    }

    [Theory]
    [InlineData(30, true)]
    [InlineData(200, true)]
    [InlineData(30, false)]
    public void A_gradient_blends_its_colours_by_the_position_in_the_box(float angle, bool ignoreRatio)
    {
        var box = new Box("Tinted") { ExtraSize = new(40, 20) };
        box.Add<Image>();
        var tint = box.Add<UIGradient>();
        // With white first and black second, the brightness of a pixel is the share of the first
        // colour times 255.
        tint.Color1 = Color.White;
        tint.Color2 = Color.Black;
        tint.Angle = angle;
        tint.IgnoreRatio = ignoreRatio;
        tint.ManualUpdate();
        using var picture = _run.World.Renderer.TakePicture(box, 40, 20);

        var dir = UIGradientUtils.RotationDir(angle);
        // The expected blend comes from the same helpers, with the direction corrected for the
        // shape of the box unless the ratio is ignored.
        var blend = UIGradientUtils.LocalPositionMatrix(
            box.Rect,
            ignoreRatio ? dir : UIGradientUtils.CompensateAspectRatio(box.Rect, dir)
        );
        foreach (var at in new Vector2[] { new(0.1f, 0.2f), new(0.5f, 0.5f), new(0.3f, 0.9f), new(0.8f, 0.4f) })
        {
            // This is the centre of the pixel that Brightness reads, with y turned to point up.
            // For (0.1, 0.2) the column is 3 and the row 15, which gives (3.5, 4.5).
            var pixel = new Vector2((int)(at.X * 39) + 0.5f, 20 - ((int)((1 - at.Y) * 19) + 0.5f));
            // The matrix expects positions in the box's own coordinates, which start at Left and
            // Bottom instead of 0.
            var share = Vector2.Transform(pixel + new Vector2(box.Rect.Left, box.Rect.Bottom), blend).Y;
            // The share can leave the range from 0 to 1 beyond the ends of the gradient, where the
            // colour stays the same.
            Assert.Equal(Math.Clamp(share, 0, 1) * 255, Brightness(picture, at), 3f);
        }
    }

    [Fact]
    public void Colours_blend_between_four_corners_and_equal_limits_give_zero()
    {
        // The corners are given as (0, 0), (1, 0), (0, 1) and (1, 1). The centre is their average,
        // so blue is 1 / 4 = 0.25, as one corner of four has it.
        Color Blend(float x, float y) =>
            UIGradientUtils.Bilerp(Color.Black, new(1, 0, 0), new(0, 1, 0), new(1, 1, 1), new(x, y));
        Assert.Equal(
            [Color.Black, new(1, 0, 0), new(0, 1, 0), Color.White, new(0.5f, 0.5f, 0.25f)],
            [Blend(0, 0), Blend(1, 0), Blend(0, 1), Blend(1, 1), Blend(0.5f, 0.5f)]
        );
        // The first value is (3 - 2) / (6 - 2) = 0.25. Equal limits would divide by zero, so they
        // give 0.
        Assert.Equal((0.25f, 0f), (UIGradientUtils.InverseLerp(2, 6, 3), UIGradientUtils.InverseLerp(2, 2, 3)));
    }

    /// <summary>
    /// Red stands for the brightness, which works because these pictures are grey. 39 and 19 are
    /// the last column and row, so another picture size needs other numbers.
    /// </summary>
    private static int Brightness(Picture picture, Vector2 at)
    {
        using var bitmap = SkiaSharp.SKBitmap.Decode(picture.ToPng());
        return bitmap.GetPixel((int)(at.X * 39), (int)((1 - at.Y) * 19)).Red;
    }
}
