using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>Image that was drawn from a picture for one size on the screen. Null until it has been drawn.</summary>
internal sealed class Raster(Picture of, float width, float height)
{
    public readonly Picture Picture = of;
    public readonly float Width = width;
    public readonly float Height = height;
    public SKImage? Image;
    public int LastUsedFrame;

    public long Bytes => Image is { } image ? image.Info.BytesSize64 : 0;

    public void Free()
    {
        if (Image != Picture.Pixels)
            Image?.Dispose(); // the picture's own image is not disposed, because the picture still uses it
        Image = null;
    }
}

/// <summary>
/// Caches an image of each picture for each size at which it is drawn. While the size changes, the nearest cached image
/// is stretched if that looks good enough. A size that is needed in two frames in a row gets its own image.
/// </summary>
internal sealed class Rasters(Renderer renderer) : IDisposable
{
    private const int MaxUnusedFrames = 600;
    private const long MaxBytes = 64 << 20;
    private const float MaxSide = 8192;

    /// <summary>
    /// Maximum number of pixels of one image: enough for a picture that is somewhat larger than the largest usual
    /// monitor.
    /// </summary>
    private const float MaxPixels = 10_000_000;
    private const float MaxStretch = 1.5f;
    private const float MinStretch = 0.4f;

    private readonly List<Raster> _all = [];
    private int _frame = 1;
    private bool _hasStretched;

    /// <summary>
    /// Whether to create an image for each size at once instead of stretching another one. Used for pictures that are
    /// taken only once.
    /// </summary>
    public bool NeverStretches { get; set; }

    public long Bytes { get; private set; }
    public int Count => _all.Count;

    /// <summary>Number of the frame that is being drawn.</summary>
    public int Frame => _frame;

    /// <summary>
    /// Returns whether an image was stretched since the last call. The visual that shows it has to be drawn again with
    /// the exact size.
    /// </summary>
    public bool GetAndClearHasStretched()
    {
        var has = _hasStretched;
        _hasStretched = false;
        return has;
    }

    /// <summary>
    /// Returns the picture for this many pixels. Very large images are made smaller than requested, because they would
    /// need too much memory. They keep the requested shape.
    /// </summary>
    /// <param name="exact">Whether the image has the requested size. Otherwise it has to be stretched.</param>
    public SKImage Get(Picture picture, float width, float height, out bool exact)
    {
        var reduced = MathF.Min(
            MathF.Min(1, MaxSide / MathF.Max(width, height)),
            MathF.Sqrt(MaxPixels / (width * height))
        );
        width = MathF.Max(width * reduced, 1);
        height = MathF.Max(height * reduced, 1);
        exact = reduced >= 1;
        Raster? requested = null;
        Raster? nearest = null;
        foreach (var raster in picture.Rasters)
        {
            // Only nearly equal sizes match, because at the end of a slow animation the size still changes by less than
            // a pixel in each frame.
            if (MathF.Abs(raster.Width - width) < 0.02f && MathF.Abs(raster.Height - height) < 0.02f)
                requested = raster;
            else if (
                raster.Image is not null
                && width / raster.Width is > MinStretch and < MaxStretch
                && (nearest is null || Distance(raster) < Distance(nearest))
            )
                nearest = raster;
        }
        if (requested is null)
        {
            requested = new(picture, width, height) { LastUsedFrame = _frame };
            picture.Rasters.Add(requested);
            _all.Add(requested);
        }
        else if (requested.Image is null && requested.LastUsedFrame == _frame - 1)
            nearest = null;
        requested.LastUsedFrame = _frame;
        if (requested.Image is not null)
            return requested.Image;
        if (nearest is null || NeverStretches)
            return Rasterise(requested);

        exact = false;
        _hasStretched = true;
        nearest.LastUsedFrame = _frame;
        renderer.InvalidateLook();
        return nearest.Image!;

        // Stretching a smaller image blurs it, so a larger one counts as nearer.
        float Distance(Raster raster) => raster.Width >= width ? raster.Width / width : 2 * width / raster.Width;
    }

    private SKImage Rasterise(Raster requested)
    {
        var (width, height) = ((int)MathF.Round(requested.Width), (int)MathF.Round(requested.Height));
        requested.Image =
            requested.Picture.Pixels is { } own && own.Width == width && own.Height == height
                ? own
                : requested.Picture.Rasterise(width, height);
        Bytes += requested.Bytes;
        return requested.Image;
    }

    /// <summary>
    /// Counts drawn frames, and removes images that have not been used for a long time or need too much memory.
    /// </summary>
    public void EndFrame()
    {
        _frame++;
        if (_frame % 60 != 0 && Bytes <= MaxBytes)
            return;
        RemoveUnused(MaxUnusedFrames);
        for (var kept = MaxUnusedFrames / 2; Bytes > MaxBytes && kept > 0; kept /= 2)
            RemoveUnused(kept);
    }

    private void RemoveUnused(int framesKept)
    {
        var kept = 0;
        Bytes = 0;
        for (var i = 0; i < _all.Count; i++)
        {
            var raster = _all[i];
            var old = _frame - raster.LastUsedFrame;
            if (!raster.Picture.Alive || old > framesKept || raster.Image is null && old > 2)
            {
                raster.Free();
                raster.Picture.Rasters.Remove(raster);
                continue;
            }
            Bytes += raster.Bytes;
            _all[kept++] = raster;
        }
        _all.RemoveRange(kept, _all.Count - kept);
    }

    public void Dispose() => RemoveUnused(-1);
}
