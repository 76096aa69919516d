using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Draws a soft shadow below the image on the same node. Several shadows can be combined. Blurring is very slow, so
/// each shape is blurred only once, into an image whose middle can be stretched.
/// </summary>
[PackSafe]
public sealed class Shadow : Visual
{
    /// <summary>Distance of the shadow below its box.</summary>
    [Authored]
    public float Drop
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Width of the soft edge, which is twice the standard deviation.</summary>
    [Authored]
    public float Blur
    {
        get;
        set => Set(ref field, value);
    } = 8;

    /// <summary>Radius of the corners. A negative value means that of the image on the same node.</summary>
    [Authored]
    public float Radius
    {
        get;
        set => Set(ref field, value);
    } = -1;

    protected internal override Rect? DrawnBounds
    {
        get
        {
            var width = -Shadows.EdgeWidth(CornerRadius, Blur / 2);
            return Shape.Without(new(width, width, width, width));
        }
    }

    private Rect Shape => Box.Rect with { Y = Box.Rect.Y - Drop };

    private float CornerRadius =>
        Math.Clamp(
            Radius >= 0 ? Radius : Node.Get<Image>()?.Radius ?? 0,
            0,
            MathF.Max(MathF.Min(Shape.Width, Shape.Height) / 2, 0)
        );

    protected override void Draw(in Pen pen)
    {
        var (rect, radius) = (Shape, CornerRadius);
        if (Color.A <= 0 || rect.Width <= 0 || rect.Height <= 0)
            return;
        if (Blur <= 0)
            pen.Fill(rect, Color, radius);
        else if (
            pen.Tools.HasGpu
            || !pen.IsUpright
            || pen.ApplyTint(Color.White).Alpha < byte.MaxValue
            || Node.Get<Image>() is not { IsOpaqueCard: true } card
        )
            pen.Tools.Shadows.Draw(pen, rect, radius, Blur / 2, Color);
        else
            DrawAround(card, pen, rect, radius);
    }

    /// <summary>
    /// Draws only the visible part of the shadow and not the part behind the image, because without a graphics card
    /// each pixel takes time.
    /// </summary>
    private void DrawAround(Image card, in Pen pen, Rect rect, float radius)
    {
        const float untilInside = 0.3f; // distance from a box's corner to its round edge, as a part of the radius
        var corner = MathF.Min(card.Radius, MathF.Min(rect.Width, rect.Height) / 2) * untilInside + 1;
        var hidden = Box.Rect;
        pen.Canvas.Save();
        if (hidden.Width > 2 * corner && hidden.Height > 2 * corner)
            pen.Canvas.ClipRect(
                Pen.ToSkia(
                    Rect.Between(
                        hidden.Left + corner,
                        hidden.Bottom + corner,
                        hidden.Right - corner,
                        hidden.Top - corner
                    )
                ),
                SKClipOperation.Difference
            );
        pen.Tools.Shadows.Draw(pen, rect, radius, Blur / 2, Color);
        pen.Canvas.Restore();
    }
}

/// <summary>
/// Caches blurred shapes. A soft edge looks the same at any size, so one image for each shape is enough for all scales.
/// Each colour has its own image, because without a graphics card, tinting takes longer than everything else.
/// </summary>
internal sealed class Shadows : IDisposable
{
    private const int MaxShapes = 128;
    private const float SoftnessPixels = 8; // standard deviation in pixels of the cached image
    private const int EdgePixels = (int)(2.5f * SoftnessPixels); // beyond this distance, a blurred edge is invisible
    private readonly Dictionary<(int Width, int Height, int Radius, int Softness, uint Color), SKImage> _shapes = [];

    /// <summary>Distance up to which a shadow is visible around its shape.</summary>
    public static float EdgeWidth(float radius, float softness) => EdgePixels * GetPixelSize(radius, softness);

    /// <summary>Returns how large one pixel of the cached image is, in units of the shape.</summary>
    private static float GetPixelSize(float radius, float softness) =>
        MathF.Max(softness / SoftnessPixels, radius / 256);

    public void Draw(in Pen pen, Rect rect, float radius, float softness, Color color)
    {
        var grain = GetPixelSize(radius, softness);
        var (width, height) = (rect.Width / grain, rect.Height / grain);
        var corner = (int)MathF.Round(radius / grain);
        // Maximum size of the cached image. A larger one would only have longer uniform edges, and these can be
        // stretched instead.
        var uniform = 2 * (corner + EdgePixels) + 1;
        var tone = (uint)pen.ApplyTint(color);
        var shape = Get(
            (
                Math.Min((int)MathF.Ceiling(width), uniform),
                Math.Min((int)MathF.Ceiling(height), uniform),
                corner,
                (int)MathF.Round(softness / grain * 4),
                tone | 0xFF000000
            )
        );

        var middle = SKRectI.Create(shape.Width / 2, shape.Height / 2, 1, 1);
        var target = SKRect.Create(
            rect.Left / grain - EdgePixels,
            rect.Bottom / grain - EdgePixels,
            width + 2 * EdgePixels,
            height + 2 * EdgePixels
        );
        var paint = pen.Tools.Image;
        paint.ColorFilter = null;
        paint.Color = new(tone | 0xFFFFFF);
        pen.Canvas.Scale(grain);
        pen.Canvas.DrawImageNinePatch(shape, middle, target, SKFilterMode.Linear, paint);
        pen.RestoreSpace();
    }

    private SKImage Get((int Width, int Height, int Radius, int Softness, uint Color) shape)
    {
        if (_shapes.TryGetValue(shape, out var known))
            return known;
        if (_shapes.Count >= MaxShapes)
            Dispose(); // limits the cache, because a small box that grows adds a shape in each frame
        using var surface = SKSurface.Create(
            new SKImageInfo(
                shape.Width + 2 * EdgePixels,
                shape.Height + 2 * EdgePixels,
                SKImageInfo.PlatformColorType,
                SKAlphaType.Premul
            )
        );
        using var blur = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, shape.Softness / 4f);
        using var paint = new SKPaint
        {
            IsAntialias = true,
            MaskFilter = blur,
            Color = new(shape.Color),
        };
        surface.Canvas.DrawRoundRect(
            SKRect.Create(EdgePixels, EdgePixels, shape.Width, shape.Height),
            shape.Radius,
            shape.Radius,
            paint
        );
        return _shapes[shape] = surface.Snapshot();
    }

    public void Dispose()
    {
        foreach (var image in _shapes.Values)
            image.Dispose();
        _shapes.Clear();
    }
}
