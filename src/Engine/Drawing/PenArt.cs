using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>This part draws pictures and text, upright in the visual's space and on whole pixels.</summary>
public readonly ref partial struct Pen
{
    /// <summary>Draws a picture, stretched to the rectangle and multiplied by the colour.</summary>
    /// <param name="backing">
    /// Colour that is visible through a translucent picture, or null for what is behind it.
    /// </param>
    public void Draw(Picture? picture, Rect rect, Color color, Color? backing = null)
    {
        if (!picture.IsAlive() || rect.Width <= 0 || rect.Height <= 0 || _tools.Canvas.QuickReject(ToSkia(rect)))
            return;
        var image = UseImageSpace(picture, rect, out var size, out var isExact);
        var paint = backing is { } behind ? BackedImagePaint(color, behind) : ImagePaint(color);
        if (isExact)
            _tools.Canvas.DrawImage(image, 0, 0, SamplingOf(isExact), paint);
        else
            _tools.Canvas.DrawImage(image, SKRect.Create(size.X, size.Y), SamplingOf(isExact), paint);
        RestoreSpace();
    }

    /// <summary>
    /// Repeats the outer parts of a picture on both sides of it. The copies start at the picture's own pixels, because
    /// with edges of their own they could leave a gap of one pixel, or overlap.
    /// </summary>
    /// <param name="part">Width of a copy as a fraction of the picture.</param>
    /// <param name="reach">Distance from the middle of the picture that the copies have to cover.</param>
    internal void DrawSideCopies(Picture? picture, Rect rect, float part, float reach, Color color)
    {
        if (!picture.IsAlive() || rect.Width <= 0 || rect.Height <= 0 || part <= 0)
            return;
        var all = rect with { X = rect.Center.X - reach, Width = 2 * reach };
        if (_tools.Canvas.QuickReject(ToSkia(all)))
            return;
        var image = UseImageSpace(picture, rect, out var size, out var isExact);
        var width = isExact ? MathF.Max(1, Round(size.X * part)) : size.X * part;
        var imagePixels = image.Width / size.X;
        var (leftPart, rightPart) = (
            SKRect.Create(0, 0, width * imagePixels, image.Height),
            SKRect.Create((size.X - width) * imagePixels, 0, width * imagePixels, image.Height)
        );
        var paint = ImagePaint(color);
        var sampling = SamplingOf(isExact);
        for (var beside = 0f; size.X / 2 + beside < reach * _scale.X; beside += width)
        {
            _tools.Canvas.DrawImage(image, leftPart, SKRect.Create(size.X + beside, 0, width, size.Y), sampling, paint);
            _tools.Canvas.DrawImage(
                image,
                rightPart,
                SKRect.Create(-beside - width, 0, width, size.Y),
                sampling,
                paint
            );
        }
        RestoreSpace();
    }

    /// <summary>
    /// Draws a picture whose borders keep their width while the middle is stretched. The insets are in the picture's
    /// units, and <paramref name="scale"/> is the drawn size of one such unit.
    /// </summary>
    public void DrawSliced(Picture? picture, Rect rect, Insets borders, float scale, Color color)
    {
        if (!picture.IsAlive() || rect.Width <= 0 || rect.Height <= 0 || _tools.Canvas.QuickReject(ToSkia(rect)))
            return;
        rect = Snap(rect);
        var grain = _scale * scale;
        var whole = picture.Size * grain;
        var image = _tools.Rasters.Get(picture, whole.X, whole.Y, out _);
        var unit = new Vector2(image.Width, image.Height) / picture.Size;
        var middle = new SKRectI(
            (int)Round(borders.Left * unit.X),
            (int)Round(borders.Top * unit.Y),
            image.Width - (int)Round(borders.Right * unit.X),
            image.Height - (int)Round(borders.Bottom * unit.Y)
        );
        if (middle.Right <= middle.Left)
        {
            middle.Left = image.Width / 2;
            middle.Right = image.Width / 2 + 1;
        }
        if (middle.Bottom <= middle.Top)
        {
            middle.Top = image.Height / 2;
            middle.Bottom = image.Height / 2 + 1;
        }
        var size = rect.Size * _scale;
        UsePixelSpace(rect.Center, size);
        var stretch = grain / unit; // while the scale changes, an image of another size may be used
        if (MathF.Abs(stretch.X - 1) + MathF.Abs(stretch.Y - 1) > 0.02f)
        {
            _tools.Canvas.Scale(stretch.X, stretch.Y);
            size /= stretch;
        }
        _tools.Canvas.DrawImageNinePatch(
            image,
            middle,
            SKRect.Create(size.X, size.Y),
            SKFilterMode.Linear,
            ImagePaint(color)
        );
        RestoreSpace();
    }

    /// <summary>
    /// Draws a picture between any four corners, clockwise from the lower left. Used for a board seen at an angle.
    /// </summary>
    public void Quad(Picture? picture, ReadOnlySpan<Vector2> corners, Color color)
    {
        if (!picture.IsAlive())
            return;
        // Clockwise from the upper left, as in images.
        var (a, b, c, d) = (corners[1], corners[2], corners[3], corners[0]);
        var width = MathF.Max(Vector2.Distance(a, b), Vector2.Distance(d, c)) * _scale.X;
        var height = MathF.Max(Vector2.Distance(a, d), Vector2.Distance(b, c)) * _scale.Y;
        var image = _tools.Rasters.Get(picture, width, height, out _);

        // Computes the projection from the unit square to the four corners.
        var (p, q, sum) = (b - c, d - c, a - b + c - d);
        var area = p.X * q.Y - q.X * p.Y;
        if (area == 0)
            return;
        var (g, h) = ((sum.X * q.Y - q.X * sum.Y) / area, (p.X * sum.Y - sum.X * p.Y) / area);
        var matrix = new SKMatrix(
            b.X - a.X + g * b.X,
            d.X - a.X + h * d.X,
            a.X,
            b.Y - a.Y + g * b.Y,
            d.Y - a.Y + h * d.Y,
            a.Y,
            g,
            h,
            1
        );
        _tools.Canvas.Concat(in matrix);
        var paint = ImagePaint(color);
        paint.IsAntialias = true; // smooths the edges, because they are not parallel to the pixels
        _tools.Canvas.DrawImage(
            image,
            SKRect.Create(1, 1),
            new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear),
            paint
        );
        paint.IsAntialias = false;
        RestoreSpace();
    }

    /// <summary>
    /// Draws a part of a text, as glyphs or as their outlines. <paramref name="start"/> is the start of the baseline.
    /// </summary>
    internal void Text(SKObject run, Vector2 start, Color color)
    {
        if (_isUpright)
        {
            var height = start.Y * _localToSurface.M22 + _localToSurface.M32;
            start.Y = (Round(height) - _localToSurface.M32) / _localToSurface.M22;
        }
        var upright = Matrix3x2.CreateScale(1, -1) * Matrix3x2.CreateTranslation(start) * _localToSurface;
        _tools.Canvas.SetMatrix(ToSkia(upright));
        _tools.Fill.Color = ApplyTint(color);
        if (run is SKPath outlines)
            _tools.Canvas.DrawPath(outlines, _tools.Fill);
        else
            _tools.Canvas.DrawText((SKTextBlob)run, 0, 0, _tools.Fill);
        RestoreSpace();
    }

    /// <summary>
    /// Switches the canvas to pixels until <see cref="RestoreSpace"/>. The origin is the upper left corner of a
    /// rectangle around the centre, with Y downwards.
    /// </summary>
    internal void UsePixelSpace(Vector2 center, Vector2 size, bool smooth = false)
    {
        var right = new Vector2(_localToSurface.M11, _localToSurface.M12) / _scale.X;
        var down = -new Vector2(_localToSurface.M21, _localToSurface.M22) / _scale.Y;
        if (_isUpright)
        {
            right = new(MathF.Sign(right.X), 0);
            down = new(0, MathF.Sign(down.Y));
        }
        var corner = Vector2.Transform(center, _localToSurface) - (right * size.X + down * size.Y) / 2;
        if (_isUpright && !smooth)
            corner = new(Round(corner.X), Round(corner.Y));
        _tools.Canvas.SetMatrix(ToSkia(new Matrix3x2(right.X, right.Y, down.X, down.Y, corner.X, corner.Y)));
    }

    /// <summary>
    /// Returns the image of a picture, and switches the canvas to pixels until <see cref="RestoreSpace"/>, with the
    /// origin in the upper left corner of the picture.
    /// </summary>
    /// <param name="size">Size of the picture in pixels.</param>
    /// <param name="isExact">Whether the image has this size. Otherwise it has to be stretched.</param>
    private SKImage UseImageSpace(Picture picture, Rect rect, out Vector2 size, out bool isExact)
    {
        size = rect.Size * _scale;
        var image = _tools.Rasters.Get(picture, size.X, size.Y, out isExact);
        // The size is rounded before the position, because it must not change while the picture moves.
        if (isExact)
            size = new(image.Width, image.Height);
        UsePixelSpace(rect.Center, size, smooth: !isExact);
        return image;
    }

    private SKSamplingOptions SamplingOf(bool isExact) =>
        isExact && _isUpright ? new(SKFilterMode.Nearest) : new(SKFilterMode.Linear);

    internal SKPaint ImagePaint(Color color)
    {
        var tone = (color * _tint).ToArgb();
        var paint = _tools.Image;
        paint.ColorFilter = _tools.GetTintFilter(tone);
        paint.Color = new(tone | 0xFFFFFF); // only the opacity, because images use no other part of this colour
        return paint;
    }

    private SKPaint BackedImagePaint(Color color, Color backing)
    {
        var paint = _tools.Image;
        paint.ColorFilter = _tools.GetBackedFilter(color * _tint.WithAlpha(1), backing * _tint.WithAlpha(1));
        paint.Color = SKColors.White.WithAlpha((byte)MathF.Round(Math.Clamp(_tint.A, 0, 1) * 255));
        return paint;
    }
}
