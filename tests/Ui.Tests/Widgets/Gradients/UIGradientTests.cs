using System.Numerics;
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

/// <summary>Tests components that only need to be in a template to work.</summary>
public sealed class UIGradientTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start(DeviceProfile.Phone.WithInsets("10 44 0 34"));

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Every_widget_can_be_created()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "assets/templates/widgets");
        foreach (var file in Directory.EnumerateFiles(folder, "*.xml"))
            _run.World.Assets.Load<Node>($"widgets/{Path.GetFileNameWithoutExtension(file)}").Copy().Active = true;
        _run.Frames(2); // a mistake in a template or in the first frame is logged as an error, which fails the test
    }

    [Fact]
    public void Content_avoids_the_notch_and_the_system_bar_and_boxes_between_them_follow()
    {
        var screen = _run.World.Assets.Load<Node>("gallery/safe-areas").Copy(_run.Find<Node>("Windows"));
        _run.Frames(2);
        var height = _run.Find<Box>("Windows").Size.Y;
        var (content, top, bottom) = (Part("Content"), Part("Top"), Part("Bottom"));
        Assert.Equal((44, 16, height - 60), (top.Size.Y, bottom.Size.Y, content.Size.Y), Close);
        Assert.Equal(16 - height / 2, content.Position.Y + content.Rect.Bottom, 0.5f);
        Assert.Equal(height / 4 + 16, Part("Quarter").Offset.Y, 0.5f);
        Assert.Equal((16 - 44) / 2f, Part("Middle").Position.Y, 0.5f);

        Box Part(string name) => (Box)screen.Find(name)!;
        static bool Close((float, float, float) a, (float, float, float) b) =>
            // Values are rounded to whole pixels.
            MathF.Abs(a.Item1 - b.Item1)
                + MathF.Abs(a.Item2 - b.Item2)
                + MathF.Abs(a.Item3 - b.Item3)
            < 1;
    }

    [Fact]
    public void Of_a_pair_of_graphics_one_is_visible_when_the_other_is_not()
    {
        var parts = _run.World.Assets.Load<MultiGraphicsButton>("gallery/pair").Copy();
        var (shown, hidden) = (parts.Node.Find("Shown")!.Get<Image>()!, parts.Node.Find("Hidden")!.Get<Image>()!);
        foreach (var (alpha, flipped) in ((float, float)[])[(0, 1), (0.995f, 0), (0.5f, 0.5f)])
        {
            parts.CrossFadeTint(Color.White.WithAlpha(alpha), seconds: 0.1f);
            _run.Seconds(0.2);
            Assert.Equal((alpha, flipped), (shown.Tint.A, hidden.Tint.A));
        }
        hidden.Node.Destroy();
        parts.CrossFadeTint(Color.White, seconds: 0);
        Assert.Equal(1, shown.Tint.A);
    }

    [Fact]
    public void Effect_values_are_interpolated_between_two_camera_sizes()
    {
        LerpParams line = new()
        {
            ReferenceCameraSizeA = 1,
            ReferenceValueA = 2,
            ReferenceCameraSizeB = 3,
            ReferenceValueB = 6,
        };
        Assert.Equal([2, 4, 6, 8], new float[] { 1, 2, 3, 4 }.Select(line.ValueAt));
    }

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
        Assert.True(
            Brightness(picture, new(x, y)) < 20 && Brightness(picture, new Vector2(1) - new Vector2(x, y)) > 235
        );
        tint.Color1 = Color.White;
        using var changed = _run.World.Renderer.TakePicture(box, 40, 20);
        Assert.True(Brightness(changed, new(x, y)) > 235);
        tint.Color1 = Color.Black;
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
        tint.Color1 = Color.White;
        tint.Color2 = Color.Black;
        tint.Angle = angle;
        tint.IgnoreRatio = ignoreRatio;
        tint.ManualUpdate();
        using var picture = _run.World.Renderer.TakePicture(box, 40, 20);

        var dir = UIGradientUtils.RotationDir(angle);
        var blend = UIGradientUtils.LocalPositionMatrix(
            box.Rect,
            ignoreRatio ? dir : UIGradientUtils.CompensateAspectRatio(box.Rect, dir)
        );
        foreach (var at in new Vector2[] { new(0.1f, 0.2f), new(0.5f, 0.5f), new(0.3f, 0.9f), new(0.8f, 0.4f) })
        {
            var pixel = new Vector2((int)(at.X * 39) + 0.5f, 20 - ((int)((1 - at.Y) * 19) + 0.5f));
            var share = Vector2.Transform(pixel + new Vector2(box.Rect.Left, box.Rect.Bottom), blend).Y;
            Assert.Equal(Math.Clamp(share, 0, 1) * 255, Brightness(picture, at), 3f);
        }
    }

    [Fact]
    public void Colours_blend_between_four_corners_and_equal_limits_give_zero()
    {
        Color Blend(float x, float y) =>
            UIGradientUtils.Bilerp(Color.Black, new(1, 0, 0), new(0, 1, 0), new(1, 1, 1), new(x, y));
        Assert.Equal(
            [Color.Black, new(1, 0, 0), new(0, 1, 0), Color.White, new(0.5f, 0.5f, 0.25f)],
            [Blend(0, 0), Blend(1, 0), Blend(0, 1), Blend(1, 1), Blend(0.5f, 0.5f)]
        );
        Assert.Equal((0.25f, 0f), (UIGradientUtils.InverseLerp(2, 6, 3), UIGradientUtils.InverseLerp(2, 2, 3)));
    }

    private static int Brightness(Picture picture, Vector2 at)
    {
        using var bitmap = SkiaSharp.SKBitmap.Decode(picture.ToPng());
        return bitmap.GetPixel((int)(at.X * 39), (int)((1 - at.Y) * 19)).Red;
    }
}
