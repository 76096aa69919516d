using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

[Flags]
public enum Corners
{
    None = 0,
    TopLeft = 1,
    TopRight = 2,
    BottomRight = 4,
    BottomLeft = 8,
    Top = 3,
    Bottom = 12,
    Left = 9,
    Right = 6,
    All = 15,
}

/// <summary>
/// Draws in a visual's own space, with Y upwards. Edges that are not rotated are moved to whole pixels, and lines are
/// at least one pixel wide. Colours are multiplied by the visual's tint and the opacity of the groups around it.
/// </summary>
public readonly ref partial struct Pen
{
    private readonly DrawingTools _tools;
    private readonly Matrix3x2 _worldToSurface;
    private readonly Matrix3x2 _localToSurface;
    private readonly Color _tint;
    private readonly Vector2 _scale;
    private readonly bool _isUpright;

    /// <summary>
    /// Switches the canvas to the space of <paramref name="node"/>. Only the latest pen can be used, because all pens
    /// share one canvas.
    /// </summary>
    internal Pen(DrawingTools tools, Node node, scoped in Matrix3x2 worldToSurface, Color tone)
    {
        var toSurface = node.ToWorld * worldToSurface;
        _tools = tools;
        _worldToSurface = worldToSurface;
        _localToSurface = toSurface;
        _tint = tone;
        _scale = new(
            new Vector2(toSurface.M11, toSurface.M12).Length(),
            new Vector2(toSurface.M21, toSurface.M22).Length()
        );
        _isUpright = MathF.Abs(toSurface.M12) + MathF.Abs(toSurface.M21) < 1e-5f * (_scale.X + _scale.Y);
        tools.Canvas.SetMatrix(ToSkia(toSurface));
    }

    /// <summary>Size of one pixel of the surface in the visual's units.</summary>
    public Vector2 PixelSize => new(1 / _scale.X, 1 / _scale.Y);

    /// <summary>Whether the visual is scaled to nothing, so that there is nothing to draw.</summary>
    internal bool IsScaledToZero => _scale.X * _scale.Y == 0;

    /// <summary>The canvas in the visual's own space, with Y upwards.</summary>
    internal SKCanvas Canvas => _tools.Canvas;

    internal DrawingTools Tools => _tools;

    /// <summary>Whether the visual is neither rotated nor slanted.</summary>
    internal bool IsUpright => _isUpright;

    /// <summary>Returns a colour as it appears on the screen.</summary>
    internal SKColor ApplyTint(Color color) => new((color * _tint).ToArgb());

    /// <summary>Returns a rectangle around the visual's origin, moved to whole pixels.</summary>
    public Rect Snap(float width, float height) => Snap(new Rect(-width / 2, -height / 2, width, height));

    public Rect Snap(Rect rect)
    {
        if (!_isUpright || IsScaledToZero)
            return rect;
        var (left, right) = Snap(rect.Left, rect.Right, _localToSurface.M11, _localToSurface.M31);
        var (bottom, top) = Snap(rect.Bottom, rect.Top, _localToSurface.M22, _localToSurface.M32);
        return Rect.Between(left, bottom, right, top);

        static (float, float) Snap(float low, float high, float scale, float start)
        {
            var (from, to) = (Round(low * scale + start), Round(high * scale + start));
            // Thin lines keep their rounded thickness. Otherwise the lines of a list would be one or two pixels thick,
            // depending on their position.
            var size = (high - low) * scale;
            if (size != 0 && MathF.Abs(size) < 2)
                to = from + MathF.CopySign(MathF.Max(1, Round(MathF.Abs(size))), size);
            return ((from - start) / scale, (to - start) / scale);
        }
    }

    public void Fill(Rect rect, Color color)
    {
        rect = Snap(rect);
        _tools.Fill.Color = ApplyTint(color);
        _tools.Fill.IsAntialias = !_isUpright;
        _tools.Canvas.DrawRect(ToSkia(rect), _tools.Fill);
        _tools.Fill.IsAntialias = true;
    }

    public void Fill(Rect rect, Color color, float radius, Corners corners = Corners.All)
    {
        if (radius <= 0 || corners == Corners.None)
        {
            Fill(rect, color);
            return;
        }
        _tools.Fill.Color = ApplyTint(color);
        Fill(Snap(rect), radius, corners, _tools.Fill);
    }

    internal void Fill(Rect snapped, float radius, Corners corners, SKPaint paint)
    {
        if (radius <= 0)
            _tools.Canvas.DrawRect(ToSkia(snapped), paint);
        else if (corners == Corners.All)
        {
            radius = LimitRadius(radius, snapped);
            _tools.Canvas.DrawRoundRect(ToSkia(snapped), radius, radius, paint);
        }
        else
            _tools.Canvas.DrawRoundRect(Round(_tools.Outer, snapped, radius, corners), paint);
    }

    /// <summary>Draws a border inside the rectangle. One side can be left open.</summary>
    public void Frame(Rect rect, float width, Color color, Edge? open = null)
    {
        if (!_isUpright && open is null)
        {
            // Draws the rotated border as one shape, because four separate strips would have visible joints.
            RoundedFrame(rect, width, color, 0, Corners.None);
            return;
        }
        rect = Snap(rect);
        var (x, y) = Border(width);
        var low = open == Edge.Bottom ? rect.Bottom : rect.Bottom + y;
        var high = open == Edge.Top ? rect.Top : rect.Top - y;
        if (open != Edge.Bottom)
            Fill(Rect.Between(rect.Left, rect.Bottom, rect.Right, low), color);
        if (open != Edge.Top)
            Fill(Rect.Between(rect.Left, high, rect.Right, rect.Top), color);
        if (open != Edge.Left)
            Fill(Rect.Between(rect.Left, low, rect.Left + x, high), color);
        if (open != Edge.Right)
            Fill(Rect.Between(rect.Right - x, low, rect.Right, high), color);
    }

    /// <summary>Draws a border with rounded corners inside the rectangle.</summary>
    public void Frame(Rect rect, float width, Color color, float radius, Corners corners = Corners.All)
    {
        if (radius <= 0 || corners == Corners.None)
            Frame(rect, width, color);
        else
            RoundedFrame(rect, width, color, radius, corners);
    }

    private void RoundedFrame(Rect rect, float width, Color color, float radius, Corners corners)
    {
        rect = Snap(rect);
        radius = LimitRadius(radius, rect);
        var (x, y) = Border(width);
        var inside = Rect.Between(rect.Left + x, rect.Bottom + y, rect.Right - x, rect.Top - y);
        _tools.Fill.Color = ApplyTint(color);
        if (inside.Width <= 0 || inside.Height <= 0)
            Fill(rect, radius, corners, _tools.Fill);
        else
            _tools.Canvas.DrawRoundRectDifference(
                Round(_tools.Outer, rect, radius, corners),
                Round(_tools.Inner, inside, MathF.Max(0, radius - x), corners),
                _tools.Fill
            );
    }

    /// <summary>
    /// Draws a part of a ring with round ends. With a width of 0, draws a sector of the disc. <paramref name="from"/>
    /// is an angle in degrees, counter-clockwise from the right. A <paramref name="turn"/> of 1 is the whole ring.
    /// </summary>
    public void Arc(Rect rect, float width, Color color, float from, float turn)
    {
        // Skia measures angles towards increasing Y. Here Y increases upwards, so that is counter-clockwise.
        var sweep = Math.Clamp(turn, -1, 1) * 360;
        if (width <= 0)
        {
            _tools.Fill.Color = ApplyTint(color);
            _tools.Canvas.DrawArc(ToSkia(rect), from, sweep, true, _tools.Fill);
            return;
        }
        _tools.Line.Color = ApplyTint(color);
        _tools.Line.StrokeWidth = width;
        _tools.Line.StrokeCap = MathF.Abs(turn) < 1 ? SKStrokeCap.Round : SKStrokeCap.Butt;
        var half = width / 2;
        _tools.Canvas.DrawArc(ToSkia(rect.Without(new(half, half, half, half))), from, sweep, false, _tools.Line);
    }

    public void Line(Vector2 from, Vector2 to, float width, Color color)
    {
        _tools.Line.Color = ApplyTint(color);
        _tools.Line.StrokeWidth = MathF.Max(width, PixelSize.Y);
        _tools.Line.StrokeCap = SKStrokeCap.Round;
        _tools.Canvas.DrawLine(from.X, from.Y, to.X, to.Y, _tools.Line);
    }

    /// <summary>Switches the canvas back to the visual's own space.</summary>
    internal void RestoreSpace() => _tools.Canvas.SetMatrix(ToSkia(_localToSurface));

    /// <summary>Limits drawing to a rectangle until the canvas is restored.</summary>
    internal void ClipTo(Rect rect, float radius, SKClipOperation how = SKClipOperation.Intersect)
    {
        rect = Snap(rect);
        if (radius > 0)
            _tools.Canvas.ClipRoundRect(Round(_tools.Outer, rect, radius, Corners.All), how, antialias: true);
        else
            _tools.Canvas.ClipRect(ToSkia(rect), how, antialias: !_isUpright);
    }

    /// <summary>
    /// Limits drawing to a sector, with angles as for <see cref="Arc"/>, until the canvas is restored.
    /// </summary>
    internal void ClipToWedge(Rect rect, float from, float turn)
    {
        var reach = rect.Size.Length();
        var (x, y) = (rect.Center.X, rect.Center.Y);
        using var builder = new SKPathBuilder();
        builder.MoveTo(x, y);
        builder.ArcTo(
            new SKRect(x - reach, y - reach, x + reach, y + reach),
            from,
            Math.Clamp(turn, -1, 1) * 360,
            false
        );
        builder.Close();
        using var wedge = builder.Detach();
        _tools.Canvas.ClipPath(wedge, SKClipOperation.Intersect, antialias: true);
    }

    /// <summary>Draws all visuals of a list in world space, with the opacity of this visual.</summary>
    internal void Draw(DrawList list)
    {
        list.Draw(_tools, _worldToSurface, _tint.A);
        RestoreSpace();
    }

    /// <summary>
    /// Returns a pen for the space of another node. <see cref="RestoreSpace"/> switches back to this one.
    /// </summary>
    internal Pen ForNode(Node node) => new(_tools, node, _worldToSurface, _tint);

    private (float X, float Y) Border(float width) =>
        _isUpright
            ? (MathF.Max(1, Round(width * _scale.X)) / _scale.X, MathF.Max(1, Round(width * _scale.Y)) / _scale.Y)
            : (width, width);

    internal SKRoundRect Round(SKRoundRect shape, Rect rect, float radius, Corners corners)
    {
        radius = LimitRadius(radius, rect);
        var radii = _tools.Radii; // in Skia's order, which starts with the smallest X and Y: the lower left corner here
        radii[0] = Of(Corners.BottomLeft);
        radii[1] = Of(Corners.BottomRight);
        radii[2] = Of(Corners.TopRight);
        radii[3] = Of(Corners.TopLeft);
        shape.SetRectRadii(ToSkia(rect), radii);
        return shape;

        SKPoint Of(Corners corner) => (corners & corner) != 0 ? new(radius, radius) : default;
    }

    private static float LimitRadius(float radius, Rect rect) =>
        MathF.Min(radius, MathF.Min(rect.Width, rect.Height) / 2);

    /// <summary>
    /// Rounds to whole pixels. Halves are always rounded up, otherwise neighbours would separate and meet again while a
    /// board moves. The limit is a little below a half, because two tiles compute their common edge with different
    /// rounding errors.
    /// </summary>
    private static float Round(float pixels) => MathF.Floor(pixels + 0.505f);

    internal static SKRect ToSkia(Rect rect) => new(rect.Left, rect.Bottom, rect.Right, rect.Top);

    internal static SKMatrix ToSkia(in Matrix3x2 m) => new(m.M11, m.M21, m.M31, m.M12, m.M22, m.M32, 0, 0, 1);
}
