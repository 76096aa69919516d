using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>Where a blend of colours runs across a box.</summary>
public static class UIGradientUtils
{
    private const float MinLength = 0.00001f;

    /// <summary>Upwards at 0 degrees, to the right at 90: its x is the part that points up.</summary>
    public static Vector2 RotationDir(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return new(cos, sin);
    }

    /// <summary>The direction that looks the same on the screen once the box has stretched it.</summary>
    public static Vector2 CompensateAspectRatio(Rect rect, Vector2 dir)
    {
        dir.X *= rect.Height / rect.Width;
        return dir.Length() > MinLength ? Vector2.Normalize(dir) : default;
    }

    /// <summary>Leads from a point of the box to how far the blend is there: as y, and 0.5 in the middle.</summary>
    public static Matrix3x2 LocalPositionMatrix(Rect rect, Vector2 dir) =>
        Matrix3x2.CreateTranslation(-rect.Center) * Matrix3x2.CreateScale(Vector2.One / rect.Size) * new Matrix3x2(dir.X, dir.Y, -dir.Y, dir.X, 0.5f, 0.5f);

    /// <summary>How far a value lies on the way between two others; 0 if they are equal.</summary>
    public static float InverseLerp(float from, float to, float value) => from == to ? 0 : (value - from) / (to - from);

    /// <summary>The colour at a place between four corners, given as fractions from the lower left.</summary>
    public static Color Bilerp(Color lowerLeft, Color lowerRight, Color upperLeft, Color upperRight, Vector2 place) =>
        Color.FromVector(Vector4.Lerp(
            Vector4.Lerp(lowerLeft.ToVector(), lowerRight.ToVector(), place.X), Vector4.Lerp(upperLeft.ToVector(), upperRight.ToVector(), place.X), place.Y));
}
