using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Art that visuals show: a drawing made by the build, or pixels. It has no size on the screen of its own; wherever it is
/// drawn, it is drawn sharp. Many visuals share one picture.
/// </summary>
public sealed class Picture : IDestroyable, IDisposable
{
    private const int MaxSide = 4096;
    private static ReadOnlySpan<byte> DrawingSignature => "skiapict"u8;

    private readonly SKPicture? _drawing;
    private readonly SKImage? _pixels;
    private readonly SKRect _bounds;
    private readonly bool _isStrip;
    private Dictionary<(float Left, float Width), Picture>? _strips;

    private Picture(SKPicture drawing)
    {
        _drawing = drawing;
        _bounds = drawing.CullRect;
    }

    private Picture(Picture whole, SKRect bounds)
    {
        (_drawing, _bounds, _isStrip, Name) = (whole._drawing, bounds, true, whole.Name);
    }

    internal Picture(SKImage pixels)
    {
        _pixels = pixels;
        _bounds = SKRect.Create(pixels.Width, pixels.Height);
    }

    public string Name { get; set; } = "";

    /// <summary>In the picture's own units: the grid of a drawing, the pixels of an image.</summary>
    public System.Numerics.Vector2 Size => new(_bounds.Width, _bounds.Height);

    public bool Alive { get; private set; } = true;

    internal SKImage? Pixels => _pixels;

    /// <summary>The sizes at which it was drawn last; kept by <see cref="Rasters"/>.</summary>
    internal List<Raster> Rasters { get; } = [];

    /// <summary>
    /// Reads shipped art. A damaged file costs one line in the log and shows as a crossed grey square.
    /// </summary>
    public static Picture Load(string name, ReadOnlySpan<byte> file)
    {
        try
        {
            var picture = file.StartsWith(DrawingSignature) ? FromDrawing(file) : FromImage(file);
            picture.Name = name;
            return picture;
        }
        catch (InvalidDataException problem)
        {
            World.Current.Log.Error($"The picture '{name}' is damaged: {problem.Message}");
            return Missing(name);
        }
    }

    /// <summary>PNG or JPEG, also from outside: whatever is wrong with it ends in an <see cref="InvalidDataException"/>.</summary>
    public static Picture FromImage(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec?.EncodedFormat is not (SKEncodedImageFormat.Png or SKEncodedImageFormat.Jpeg)) throw new InvalidDataException("neither PNG nor JPEG");
        var info = codec.Info;
        if (info.Width > MaxSide || info.Height > MaxSide)
            throw new InvalidDataException($"{info.Width} x {info.Height} pixels are too many");

        // Decoded here and whole: left to the first drawing, a file that ends early would show as half a picture.
        using var bitmap = new SKBitmap(new SKImageInfo(info.Width, info.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success) throw new InvalidDataException($"unreadable ({result})");
        bitmap.SetImmutable();
        return new(SKImage.FromBitmap(bitmap));
    }

    /// <summary>Red, green, blue and opacity of each pixel, row by row from the top.</summary>
    public static Picture FromPixels(int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (width is < 1 or > MaxSide || height is < 1 or > MaxSide || rgba.Length != width * height * 4)
            throw new ArgumentException($"{rgba.Length} bytes are no picture of {width} x {height} pixels.", nameof(rgba));
        return new(SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), rgba));
    }

    /// <summary>A drawing made by the build. Its reader was not written for hostile files, so never for downloaded ones.</summary>
    internal static Picture FromDrawing(ReadOnlySpan<byte> file)
    {
        var drawing = SKPicture.Deserialize(file) ?? throw new InvalidDataException("no drawing");
        return drawing.CullRect.IsEmpty ? throw new InvalidDataException("an empty drawing") : new(drawing);
    }

    /// <summary>Stands where a picture should be, plain to see and harmless.</summary>
    public static Picture Missing(string name)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(24, 24));
        using var paint = new SKPaint { Color = new(0xFFADB6C2), Style = SKPaintStyle.Stroke, StrokeWidth = 1.5f, IsAntialias = true };
        canvas.DrawRect(2, 2, 20, 20, paint);
        canvas.DrawLine(2, 2, 22, 22, paint);
        canvas.DrawLine(22, 2, 2, 22, paint);
        return new(recorder.EndRecording()) { Name = name };
    }

    /// <summary>The picture as a PNG file.</summary>
    public byte[] ToPng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <summary>The picture as a JPEG file, which is smaller and has no transparency.</summary>
    public byte[] ToJpeg() => Encode(SKEncodedImageFormat.Jpeg, 90);

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var pixels = Rasterise((int)MathF.Ceiling(_bounds.Width), (int)MathF.Ceiling(_bounds.Height));
        using var data = pixels.Encode(format, quality);
        return data.ToArray();
    }

    /// <summary>
    /// Returns a part of the drawing, which may also lie beyond its frame. Null for pixels, which have nothing there. The part ends with the picture.
    /// </summary>
    /// <param name="left">Distance from the frame's left edge in units of the drawing. The part is as high as the frame.</param>
    internal Picture? GetStrip(float left, float width)
    {
        if (_drawing is null || !Alive) return null;
        _strips ??= [];
        if (!_strips.TryGetValue((left, width), out var strip))
            _strips[(left, width)] = strip = new(this, SKRect.Create(_bounds.Left + left, _bounds.Top, width, _bounds.Height));
        return strip;
    }

    /// <summary>A new image of exactly this many pixels.</summary>
    internal SKImage Rasterise(int width, int height)
    {
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Scale(width / _bounds.Width, height / _bounds.Height);
        canvas.Translate(-_bounds.Left, -_bounds.Top);
        if (_isStrip) _drawing!.Playback(canvas);       // DrawPicture leaves out what is beyond the frame
        else if (_drawing is not null) canvas.DrawPicture(_drawing);
        else canvas.DrawImage(_pixels, 0, 0, Smooth(width / _bounds.Width));
        using var pixels = surface.PeekPixels();
        // Where nothing shines through, nothing has to be mixed: without a graphics card that is several times as fast.
        return pixels.ComputeIsOpaque() ? SKImage.FromPixelCopy(pixels.WithAlphaType(SKAlphaType.Opaque)) : surface.Snapshot();

        // Made smaller, every pixel of the original has its part in the result; made larger, edges stay firm.
        static SKSamplingOptions Smooth(float scale) => scale switch
        {
            1 => new(SKFilterMode.Nearest),
            > 1 => new(SKCubicResampler.Mitchell),
            _ => new(SKFilterMode.Linear, SKMipmapMode.Linear),
        };
    }

    /// <summary>Ends the picture everywhere; what still refers to it shows nothing.</summary>
    public void Dispose()
    {
        if (!Alive) return;
        Alive = false;
        foreach (var raster in Rasters) raster.Free();
        Rasters.Clear();
        if (_strips is not null)
            foreach (var strip in _strips.Values) strip.Dispose();
        if (_isStrip) return;       // the whole picture disposes of the drawing
        _drawing?.Dispose();
        _pixels?.Dispose();
    }
}
