/*
 * Compares vectors axis by axis: each compared pair of components must differ by less than the
 * tolerance. The three-dimensional checks build on each other, from IsNear through the single axes
 * up to all three, so a caller can leave out the axes that don't matter.
 */
using System.Numerics;

namespace KivoChess.Core;

/// <summary>Compares vectors with a tolerance for rounding errors.</summary>
public static class Vector2Ext
{
    public const float Epsilon = 1e-5f;

    /// <summary>
    /// The tolerance applies to each axis, not to the distance: with 0.1, the points (0, 0) and
    /// (0.09, 0.09) count as equal, although they are about 0.127 apart.
    /// </summary>
    public static bool EqualsXY(this Vector2 vector, Vector2 targetVector, float epsilon = Epsilon) =>
        MathF.Abs(vector.X - targetVector.X) < epsilon && MathF.Abs(vector.Y - targetVector.Y) < epsilon;
}

/// <summary>Compares three-dimensional vectors with a tolerance for rounding errors.</summary>
public static class Vector3Ext
{
    private const float Epsilon = 1e-5f;

    public static bool EqualsXYZ(this Vector3 vector, Vector3 targetVector, float epsilon = Epsilon) =>
        vector.EqualsXY(targetVector, epsilon) && vector.EqualsZ(targetVector, epsilon);

    public static bool EqualsXY(this Vector3 vector, Vector3 targetVector, float epsilon = Epsilon) =>
        vector.EqualsX(targetVector, epsilon) && vector.EqualsY(targetVector, epsilon);

    public static bool EqualsX(this Vector3 vector, Vector3 targetVector, float epsilon = Epsilon) =>
        IsNear(vector.X, targetVector.X, epsilon);

    public static bool EqualsY(this Vector3 vector, Vector3 targetVector, float epsilon = Epsilon) =>
        IsNear(vector.Y, targetVector.Y, epsilon);

    public static bool EqualsZ(this Vector3 vector, Vector3 targetVector, float epsilon = Epsilon) =>
        IsNear(vector.Z, targetVector.Z, epsilon);

    /// <summary>
    /// The comparison is strict, so with a tolerance of 0 even identical values are not near, and
    /// NaN is near nothing.
    /// </summary>
    private static bool IsNear(float one, float other, float epsilon) => MathF.Abs(one - other) < epsilon;
}
