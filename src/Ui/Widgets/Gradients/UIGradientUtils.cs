using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Calculations for the direction and the colours of a gradient in a box.</summary>
public static class UIGradientUtils
{
    private const float MinLength = 0.00001f;

    /// <summary>
    /// Returns the direction for an angle: up at 0 degrees, right at 90 degrees. X is the upward part.
    /// </summary>
    public static Vector2 RotationDir(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(cos, sin);
    }

    /// <summary>
    /// Returns a direction that has the intended angle on the screen after the gradient was stretched with the box.
    /// </summary>
    public static Vector2 CompensateAspectRatio(Rect rect, Vector2 dir)
    {
        dir.X *= rect.Height / rect.Width;
        return dir.Length() > MinLength ? Vector2.Normalize(dir) : default;
    }

    /// <summary>
    /// Returns a matrix that converts a point of the box to its position in the gradient. The result is the y
    /// coordinate, with 0.5 in the middle.
    /// </summary>
    public static Matrix3x2 LocalPositionMatrix(Rect rect, Vector2 dir) =>
        Matrix3x2.CreateTranslation(-rect.Center)
        * Matrix3x2.CreateScale(Vector2.One / rect.Size)
        * new Matrix3x2(dir.X, dir.Y, -dir.Y, dir.X, 0.5f, 0.5f);

    /// <summary>Returns the relative position of a value between two others, or 0 if these are equal.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : (value - from) / (to - from);

    /// <summary>
    /// Returns the colour between the colours of four corners. The position is relative to the lower left corner, from
    /// 0 to 1.
    /// </summary>
    public static Color Bilerp(Color lowerLeft, Color lowerRight, Color upperLeft, Color upperRight, Vector2 place) =>
        Color.FromVector(
            Vector4.Lerp(
                Vector4.Lerp(lowerLeft.ToVector(), lowerRight.ToVector(), place.X),
                Vector4.Lerp(upperLeft.ToVector(), upperRight.ToVector(), place.X),
                place.Y
            )
        );
}
