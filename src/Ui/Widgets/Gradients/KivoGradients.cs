using KivoChess.Engine;

namespace KivoChess.Ui;

public enum KivoGradientType
{
    HorizontalLinear,
    VerticalLinear,
}

/// <summary>
/// A colour of a gradient. Its position goes from 0 to 1: from left to right, from bottom to top, or from the middle
/// outwards. The points have to be sorted.
/// </summary>
public record struct KivoGradientPoint([property: Authored] float Position, [property: Authored] Color Color);

/// <summary>A colour of a gradient that comes from the theme.</summary>
public record struct KivoThemedGradientPoint([property: Authored] float Position, [property: Authored] string ColorKey);

[PackSafe]
public sealed class KivoGradientScriptable
{
    [Authored]
    public KivoGradientType Type { get; set; }

    [Authored]
    public List<KivoGradientPoint> Points { get; set; } = [];
}

[PackSafe]
public sealed class KivoThemedGradientScriptable
{
    [Authored]
    public KivoGradientType Type { get; set; }

    [Authored]
    public List<KivoThemedGradientPoint> Points { get; set; } = [];
}

/// <summary>
/// Base class for gradients on the image of the same node. Gradients with fewer than two points are ignored.
/// </summary>
public abstract class KivoBaseGradientMeshEffect : ThemedComponent
{
    private Gradient? _gradient;

    /// <summary>
    /// Whether the gradient runs from the middle to an ellipse that fills the box. The area outside is transparent.
    /// </summary>
    [Authored]
    public bool IsRadial { get; set; }

    protected abstract IReadOnlyList<KivoGradientPoint> GetGradientData();
    protected abstract KivoGradientType GetGradientType();

    protected override void OnApply()
    {
        var points = GetGradientData();
        if (points.Count < 2)
            return;
        _gradient ??= Node.Get<Gradient>() ?? Node.Add<Gradient>();
        _gradient.Radial = IsRadial;
        _gradient.Angle = GetGradientType() == KivoGradientType.VerticalLinear ? 90 : 0;
        List<GradientStop> stops =
        [
            .. points.Select(point => new GradientStop(Math.Clamp(point.Position, 0, 1), point.Color)),
        ];
        if (IsRadial)
            stops.Add(new(stops[^1].Position, Color.Clear));
        _gradient.Stops = stops;
    }
}

[PackSafe]
public sealed class KivoGradientMeshEffect : KivoBaseGradientMeshEffect
{
    [Authored]
    public KivoGradientScriptable? Scriptable { get; set; }

    protected override IReadOnlyList<KivoGradientPoint> GetGradientData() => Scriptable?.Points ?? [];

    protected override KivoGradientType GetGradientType() => Scriptable?.Type ?? default;
}

[PackSafe]
public sealed class KivoThemedGradientMeshEffect : KivoBaseGradientMeshEffect
{
    [Authored]
    public KivoThemedGradientScriptable? Scriptable { get; set; }

    protected override IReadOnlyList<KivoGradientPoint> GetGradientData() =>
        [
            .. (Scriptable?.Points ?? []).Select(point => new KivoGradientPoint(
                point.Position,
                ThemeManager.GetColorStatic(point.ColorKey, out var color) ? color : default
            )),
        ];

    protected override KivoGradientType GetGradientType() => Scriptable?.Type ?? default;
}
