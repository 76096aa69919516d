using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Surface and paints for drawing a frame. They are created once and used for each drawing operation.
/// </summary>
internal sealed class DrawingTools(Renderer renderer) : IDisposable
{
    private const int MaxTints = 256;
    private readonly Dictionary<(uint Color, uint? Backing), SKColorFilter> _tints = [];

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
        if (_tints.TryGetValue((color, null), out var known))
            return known;
        ClearIfFull();
        return _tints[(color, null)] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    /// <summary>
    /// Returns a filter that shows a translucent picture as if a shape of the same outline and another colour were
    /// behind it.
    /// </summary>
    /// <param name="tint">Colour by which the picture is multiplied, and its opacity.</param>
    public SKColorFilter GetBackedFilter(Color tint, Color backing)
    {
        var key = (tint.ToArgb(), backing.ToArgb());
        if (_tints.TryGetValue(key, out var known))
            return known;
        ClearIfFull();
        var (opacity, rest) = (tint.A, 1 - tint.A);
        return _tints[key] = SKColorFilter.CreateColorMatrix([
            tint.R * opacity,
            0,
            0,
            0,
            backing.R * rest,
            0,
            tint.G * opacity,
            0,
            0,
            backing.G * rest,
            0,
            0,
            tint.B * opacity,
            0,
            backing.B * rest,
            0,
            0,
            0,
            1,
            0,
        ]);
    }

    /// <summary>Clears the cache if it is full, because a colour animation adds a filter in each frame.</summary>
    private void ClearIfFull()
    {
        if (_tints.Count >= MaxTints)
            Clear();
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
