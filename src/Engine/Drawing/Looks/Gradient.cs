using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>A colour at a position from 0 to 1 along a gradient.</summary>
public readonly record struct GradientStop(float Position, Color Color);

/// <summary>Multiplies the image on the same node by a gradient between two colours.</summary>
[PackSafe]
public sealed class Gradient : Component
{
    private SKShader? _shader;
    private (Rect Rect, Color Color) _shaderInput;
    private int _shaderCreationFrame;
    private SKImage? _cachedImage;

    [Authored]
    public Color From
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    [Authored]
    public Color To
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    /// <summary>Direction in degrees, counter-clockwise from the right. Downwards by default.</summary>
    [Authored]
    public float Angle
    {
        get;
        set => Set(ref field, value);
    } = -90;

    /// <summary>Whether the gradient runs from the middle to the edges.</summary>
    [Authored]
    public bool Radial
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Moves the colours to the right by this many units. The first and last colour fill the rest. Cheap enough to
    /// change in each frame.
    /// </summary>
    public float Shift
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (On)
                World.Renderer.InvalidateLook(Node);
        }
    }

    /// <summary>Several colours, sorted by position. They replace <see cref="From"/> and <see cref="To"/>.</summary>
    public IReadOnlyList<GradientStop>? Stops
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether all colours are opaque.</summary>
    internal bool IsOpaque => Stops is null && From.A >= 1 && To.A >= 1;

    internal void Fill(in Pen pen, Rect rect, Color color, float radius, Corners corners)
    {
        var isPage = radius <= 0 && !pen.Tools.HasGpu && pen.IsUpright;
        if (
            isPage
            && _shader is not null
            && _shaderInput == (rect, color)
            && _shaderCreationFrame != pen.Tools.Rasters.Frame
        )
        {
            DrawCached(pen, rect, isOpaque: IsOpaque && color.A >= 1);
            return;
        }
        if (isPage)
            World.Renderer.InvalidateLook(Node); // requests another picture, which uses the cached image
        BeginFill(pen, rect, color);
        pen.Fill(rect, radius, corners, pen.Tools.Fill);
        EndFill(pen);
    }

    /// <summary>
    /// Draws the gradient from a cached image. Without a graphics card, computing each pixel of a page takes longer
    /// than everything else on it, so the image is created as soon as the gradient stops changing.
    /// </summary>
    private void DrawCached(in Pen pen, Rect rect, bool isOpaque)
    {
        var size = rect.Size / pen.PixelSize;
        var (width, height) = ((int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        if (width <= 0 || height <= 0)
            return;
        if (_cachedImage is null || _cachedImage.Width != width || _cachedImage.Height != height)
        {
            _cachedImage?.Dispose();
            using var surface = SKSurface.Create(
                new SKImageInfo(
                    width,
                    height,
                    SKImageInfo.PlatformColorType,
                    isOpaque ? SKAlphaType.Opaque : SKAlphaType.Premul
                )
            );
            // Prevents visible bands between similar dark colours.
            using var paint = new SKPaint { Shader = _shader, IsDither = true };
            surface.Canvas.Scale(width / rect.Width, -height / rect.Height);
            surface.Canvas.Translate(-rect.Left, -rect.Top);
            surface.Canvas.DrawRect(Pen.ToSkia(rect), paint);
            _cachedImage = surface.Snapshot();
        }
        pen.UsePixelSpace(rect.Center, new(width, height));
        pen.Canvas.DrawImage(_cachedImage, 0, 0, new(SKFilterMode.Nearest), pen.ImagePaint(Color.White));
        pen.RestoreSpace();
    }

    /// <summary>Multiplies the layer that the image has been drawn into by the gradient.</summary>
    internal void Multiply(in Pen pen, Rect rect)
    {
        BeginFill(pen, rect, Color.White);
        // White and opaque, because the image already has the opacity of its groups.
        pen.Tools.Fill.Color = SKColors.White;
        pen.Tools.Fill.BlendMode = SKBlendMode.Modulate;
        pen.Canvas.Translate(Shift, 0);
        pen.Canvas.DrawRect(Pen.ToSkia(rect with { X = rect.X - Shift }), pen.Tools.Fill);
        pen.Canvas.Translate(-Shift, 0);
        pen.Tools.Fill.BlendMode = SKBlendMode.SrcOver;
        EndFill(pen);
    }

    private void BeginFill(in Pen pen, Rect rect, Color color)
    {
        var paint = pen.Tools.Fill;
        var tone = pen.ApplyTint(Color.White);
        if (_shader is null || _shaderInput != (rect, color))
        {
            ClearCache();
            _shader = CreateShader(rect, color);
            _shaderInput = (rect, color);
            _shaderCreationFrame = pen.Tools.Rasters.Frame;
        }
        paint.Shader = _shader;
        paint.Color = SKColors.White.WithAlpha(tone.Alpha);
        paint.ColorFilter = pen.Tools.GetTintFilter((uint)tone);
        // Prevents visible bands between similar dark colours; switched off without a graphics card, where it is too
        // slow.
        paint.IsDither = pen.Tools.HasGpu;
    }

    private static void EndFill(in Pen pen)
    {
        var paint = pen.Tools.Fill;
        paint.Shader = null;
        paint.ColorFilter = null;
        paint.IsDither = false;
    }

    private SKShader CreateShader(Rect rect, Color color)
    {
        var colors = Stops?.Select(stop => new SKColor((stop.Color * color).ToArgb())).ToArray()
            ?? [new((From * color).ToArgb()), new((To * color).ToArgb())];
        var positions = Stops?.Select(stop => stop.Position).ToArray();
        var (middle, half) = (rect.Center, rect.Size / 2);
        if (Radial)
        {
            var stretch = Matrix3x2.CreateScale(half) * Matrix3x2.CreateTranslation(middle);
            return SKShader.CreateRadialGradient(
                default,
                1,
                colors,
                positions,
                SKShaderTileMode.Clamp,
                Pen.ToSkia(stretch)
            );
        }
        var direction = new Vector2(MathF.Cos(Angle * MathF.PI / 180), MathF.Sin(Angle * MathF.PI / 180));
        // The last colour is reached exactly in the farthest corners.
        var reach = direction * Vector2.Dot(Vector2.Abs(direction), half);
        return SKShader.CreateLinearGradient(
            ToPoint(middle - reach),
            ToPoint(middle + reach),
            colors,
            positions,
            SKShaderTileMode.Clamp
        );

        static SKPoint ToPoint(Vector2 v) => new(v.X, v.Y);
    }

    private void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        ClearCache();
        if (On)
            World.Renderer.InvalidateLook(Node);
    }

    private void ClearCache()
    {
        _shader?.Dispose();
        _cachedImage?.Dispose();
        _shader = null;
        _cachedImage = null;
    }

    protected override void OnDestroyed() => ClearCache();
}
