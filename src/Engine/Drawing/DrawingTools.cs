using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Surface and paints for drawing a frame. They are created once and used for each drawing operation.
/// </summary>
internal sealed class DrawingTools(Renderer renderer) : IDisposable
{
    private const int MaxTints = 256;
    private readonly Dictionary<uint, SKColorFilter> _tints = [];

    public SKCanvas Canvas { get; set; } = null!;
    public bool HasGpu { get; set; }
    public Rasters Rasters { get; } = new(renderer);
    public Shadows Shadows { get; } = new();
    public SKPaint Fill { get; } = new() { IsAntialias = true };
    public SKPaint Line { get; } = new() { IsAntialias = true, Style = SKPaintStyle.Stroke };
    public SKPaint Image { get; } = new();
    public SKRoundRect Outer { get; } = new();
    public SKRoundRect Inner { get; } = new();
    public SKPoint[] Radii { get; } = new SKPoint[4];

    /// <summary>
    /// Returns a filter that multiplies a picture by a colour, or null for white. The filters are cached.
    /// </summary>
    public SKColorFilter? GetTintFilter(uint color)
    {
        color |= 0xFF000000;
        if (color == 0xFFFFFFFF)
            return null;
        if (_tints.TryGetValue(color, out var known))
            return known;
        if (_tints.Count >= MaxTints)
            Clear(); // limits the cache, because a colour animation adds a filter in each frame
        return _tints[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    private void Clear()
    {
        Image.ColorFilter = null;
        foreach (var tint in _tints.Values)
            tint.Dispose();
        _tints.Clear();
    }

    public void Dispose()
    {
        Clear();
        Shadows.Dispose();
        Rasters.Dispose();
        Fill.Dispose();
        Line.Dispose();
        Image.Dispose();
        Outer.Dispose();
        Inner.Dispose();
    }
}
