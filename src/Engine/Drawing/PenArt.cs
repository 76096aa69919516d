using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>This part draws pictures and text, upright in the visual's space and on whole pixels.</summary>
public readonly ref partial struct Pen
{
    /// <summary>Draws a picture, stretched to the rectangle and multiplied by the colour.</summary>
    public void Draw(Picture? picture, Rect rect, Color color)
    {
        if (!picture.IsAlive() || rect.Width <= 0 || rect.Height <= 0 || _tools.Canvas.QuickReject(ToSkia(rect)))
            return;
        var size = rect.Size * _scale;
        var image = _tools.Rasters.Get(picture, size.X, size.Y, out var exact);
        var paint = ImagePaint(color);
        if (exact)
        {
            // Draws the image pixel for pixel. The size is rounded before the position, because it must not change
            // while the picture moves.
            size = new(image.Width, image.Height);
            UsePixelSpace(rect.Center, size);
            _tools.Canvas.DrawImage(
                image,
                0,
                0,
                _isUpright ? new(SKFilterMode.Nearest) : new SKSamplingOptions(SKFilterMode.Linear),
                paint
            );
        }
        else
        {
            UsePixelSpace(rect.Center, size, smooth: true);
            _tools.Canvas.DrawImage(
                image,
                SKRect.Create(size.X, size.Y),
                new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.None),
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

    internal SKPaint ImagePaint(Color color)
    {
        var tone = (color * _tint).ToArgb();
        var paint = _tools.Image;
        paint.ColorFilter = _tools.GetTintFilter(tone);
        paint.Color = new(tone | 0xFFFFFF); // only the opacity, because images use no other part of this colour
        return paint;
    }
}
