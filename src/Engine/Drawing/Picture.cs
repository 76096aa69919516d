using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// A picture that visuals show. It consists of pixels, or of shapes that are sharp at any size. Many visuals can share
/// one picture.
/// </summary>
public sealed class Picture : IDestroyable, IDisposable
{
    /// <summary>
    /// Number of pixels from which a picture is drawn on several threads. For smaller ones, starting the threads would
    /// take longer than drawing.
    /// </summary>
    private const int MinPixelsForBands = 250_000;
    private const int MaxBands = 6;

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
        _drawing = whole._drawing;
        _bounds = bounds;
        _isStrip = true;
        Name = whole.Name;
    }

    internal Picture(SKImage pixels)
    {
        _pixels = pixels;
        _bounds = SKRect.Create(pixels.Width, pixels.Height);
    }

    public string Name { get; set; } = "";

    /// <summary>Size in the picture's own units. For a picture made of pixels, this is their number.</summary>
    public System.Numerics.Vector2 Size => new(_bounds.Width, _bounds.Height);

    public bool Alive { get; private set; } = true;

    internal SKImage? Pixels => _pixels;

    /// <summary>
    /// Cached images for the sizes at which the picture was drawn last. Managed by <see cref="Rasters"/>.
    /// </summary>
    internal List<Raster> Rasters { get; } = [];

    /// <summary>
    /// Reads a picture of the game. If the file is damaged, logs an error and returns a crossed grey square.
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

    /// <summary>
    /// Reads a PNG or JPEG file, also from a hostile source. Throws an <see cref="InvalidDataException"/> for each
    /// problem with the file.
    /// </summary>
    public static Picture FromImage(ReadOnlySpan<byte> file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec?.EncodedFormat is not (SKEncodedImageFormat.Png or SKEncodedImageFormat.Jpeg))
            throw new InvalidDataException("neither PNG nor JPEG");
        var info = codec.Info;
        if (info.Width > MaxSide || info.Height > MaxSide)
            throw new InvalidDataException($"{info.Width} x {info.Height} pixels are too many");

        // Decodes the whole file now. Otherwise it would be decoded when it is first drawn, and an incomplete file
        // would show half a picture.
        using var bitmap = new SKBitmap(
            new SKImageInfo(info.Width, info.Height, SKColorType.Rgba8888, SKAlphaType.Premul)
        );
        var result = codec.GetPixels(bitmap.Info, bitmap.GetPixels());
        if (result != SKCodecResult.Success)
            throw new InvalidDataException($"unreadable ({result})");
        bitmap.SetImmutable();
        return new(SKImage.FromBitmap(bitmap));
    }

    /// <summary>
    /// Creates a picture from the red, green, blue and opacity of each pixel, row by row from the top.
    /// </summary>
    public static Picture FromPixels(int width, int height, ReadOnlySpan<byte> rgba)
    {
        if (width is < 1 or > MaxSide || height is < 1 or > MaxSide || rgba.Length != width * height * 4)
            throw new ArgumentException(
                $"{rgba.Length} bytes do not make a picture of {width} x {height} pixels.",
                nameof(rgba)
            );
        return new(
            SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul), rgba)
        );
    }

    /// <summary>
    /// Reads a picture made of shapes, which the build has created. Not safe for downloaded files, because the reader
    /// was not written for hostile ones.
    /// </summary>
    internal static Picture FromDrawing(ReadOnlySpan<byte> file)
    {
        var drawing = SKPicture.Deserialize(file) ?? throw new InvalidDataException("not a drawing");
        return drawing.CullRect.IsEmpty ? throw new InvalidDataException("an empty drawing") : new(drawing);
    }

    /// <summary>Returns a clearly visible replacement for a picture that cannot be loaded.</summary>
    public static Picture Missing(string name)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(24, 24));
        using var paint = new SKPaint
        {
            Color = new(0xFFADB6C2),
            Style = SKPaintStyle.Stroke,
            StrokeWidth = 1.5f,
            IsAntialias = true,
        };
        canvas.DrawRect(2, 2, 20, 20, paint);
        canvas.DrawLine(2, 2, 22, 22, paint);
        canvas.DrawLine(22, 2, 2, 22, paint);
        return new(recorder.EndRecording()) { Name = name };
    }

    /// <summary>Returns the picture as a PNG file.</summary>
    public byte[] ToPng() => Encode(SKEncodedImageFormat.Png, 100);

    /// <summary>Returns the picture as a JPEG file, which is smaller and has no transparency.</summary>
    public byte[] ToJpeg() => Encode(SKEncodedImageFormat.Jpeg, 90);

    private byte[] Encode(SKEncodedImageFormat format, int quality)
    {
        using var pixels = Rasterise((int)MathF.Ceiling(_bounds.Width), (int)MathF.Ceiling(_bounds.Height));
        using var data = pixels.Encode(format, quality);
        return data.ToArray();
    }

    /// <summary>
    /// Returns a part of a picture made of shapes, which can also be outside its frame. Returns null for a picture made
    /// of pixels, which has no content there. The part is disposed with the picture.
    /// </summary>
    /// <param name="left">
    /// Distance from the frame's left edge in the picture's units. The part is as high as the frame.
    /// </param>
    internal Picture? GetStrip(float left, float width)
    {
        if (_drawing is null || !Alive)
            return null;
        _strips ??= [];
        if (!_strips.TryGetValue((left, width), out var strip))
            _strips[(left, width)] = strip = new(
                this,
                SKRect.Create(_bounds.Left + left, _bounds.Top, width, _bounds.Height)
            );
        return strip;
    }

    /// <summary>Creates an image with exactly this many pixels.</summary>
    internal SKImage Rasterise(int width, int height)
    {
        using var surface = SKSurface.Create(
            new SKImageInfo(width, height, SKImageInfo.PlatformColorType, SKAlphaType.Premul)
        );
        using var pixels = surface.PeekPixels();
        if (_drawing is not null && (long)width * height >= MinPixelsForBands)
            DrawInBands(pixels);
        else
            Draw(surface.Canvas, width, height);
        // Marks an image without transparency as opaque, because without a graphics card it is then drawn several times
        // as fast.
        return pixels.ComputeIsOpaque()
            ? SKImage.FromPixelCopy(pixels.WithAlphaType(SKAlphaType.Opaque))
            : surface.Snapshot();
    }

    /// <summary>
    /// Draws a large picture on several threads, one band each, because the game waits for it at the start and while
    /// the window is resized.
    /// </summary>
    private void DrawInBands(SKPixmap pixels)
    {
        var count = Math.Clamp(Environment.ProcessorCount, 1, MaxBands);
        var others = new Task[count - 1];
        for (var i = 0; i < others.Length; i++)
        {
            var band = i + 1;
            others[i] = Task.Run(() => DrawBand(band));
        }
        try
        {
            DrawBand(0);
        }
        finally
        {
            // Waits after an exception too, because the caller then frees the pixels.
            Task.WaitAll(others);
        }

        void DrawBand(int band)
        {
            var (top, bottom) = (pixels.Height * band / count, pixels.Height * (band + 1) / count);
            using var surface = SKSurface.Create(
                pixels.Info.WithSize(pixels.Width, bottom - top),
                pixels.GetPixels(0, top),
                pixels.RowBytes
            );
            surface.Canvas.Translate(0, -top);
            Draw(surface.Canvas, pixels.Width, pixels.Height);
        }
    }

    private void Draw(SKCanvas canvas, int width, int height)
    {
        canvas.Scale(width / _bounds.Width, height / _bounds.Height);
        canvas.Translate(-_bounds.Left, -_bounds.Top);
        if (_isStrip)
            _drawing!.Playback(canvas); // not DrawPicture, because that would leave out everything outside the frame
        else if (_drawing is not null)
            canvas.DrawPicture(_drawing);
        else
            canvas.DrawImage(_pixels, 0, 0, Smooth(width / _bounds.Width));

        // For a smaller image, all original pixels contribute to the result. For a larger one, edges stay sharp.
        static SKSamplingOptions Smooth(float scale) =>
            scale switch
            {
                1 => new(SKFilterMode.Nearest),
                > 1 => new(SKCubicResampler.Mitchell),
                _ => new(SKFilterMode.Linear, SKMipmapMode.Linear),
            };
    }

    /// <summary>Disposes the picture. Everything that still refers to it shows nothing.</summary>
    public void Dispose()
    {
        if (!Alive)
            return;
        Alive = false;
        foreach (var raster in Rasters)
            raster.Free();
        Rasters.Clear();
        if (_strips is not null)
            foreach (var strip in _strips.Values)
                strip.Dispose();
        if (_isStrip)
            return; // the original picture disposes the shapes
        _drawing?.Dispose();
        _pixels?.Dispose();
    }
}
