using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Reads and changes values by axis, so that rows and columns can share their code.</summary>
public static class AxisExtensions
{
    public static float Get(this Vector2 pair, Axis axis) => axis == Axis.Horizontal ? pair.X : pair.Y;

    public static Vector2 With(this Vector2 pair, Axis axis, float value) =>
        axis == Axis.Horizontal ? pair with { X = value } : pair with { Y = value };

    /// <summary>Returns the sum of both insets along an axis.</summary>
    public static float Get(this Insets insets, Axis axis) => axis == Axis.Horizontal ? insets.Width : insets.Height;
}
