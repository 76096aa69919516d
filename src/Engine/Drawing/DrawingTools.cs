using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>What all pens of a frame share: the surface and tools that are made once and used for every stroke.</summary>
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

    /// <summary>Multiplies art by a colour. White needs nothing; the others are few and kept.</summary>
    public SKColorFilter? GetTintFilter(uint color)
    {
        color |= 0xFF000000;
        if (color == 0xFFFFFFFF) return null;
        if (_tints.TryGetValue(color, out var known)) return known;
        if (_tints.Count >= MaxTints) Clear();   // a colour in motion leaves one behind in every frame
        return _tints[color] = SKColorFilter.CreateBlendMode(color, SKBlendMode.Modulate);
    }

    private void Clear()
    {
        Image.ColorFilter = null;
        foreach (var tint in _tints.Values) tint.Dispose();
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
