/*
 * Changes a node one axis at a time: each method reads the whole vector, replaces or adds to one
 * component, and assigns the result back, so the property's setter runs on every call. Setting two
 * axes therefore means two assignments. The flips go through the scale setters.
 */
using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Changes single coordinates of a node's world position and of its scale.</summary>
public static class TransformExt
{
    public static void SetPositionX(this Node transform, float x) =>
        transform.WorldPosition = transform.WorldPosition with { X = x };

    public static void SetPositionY(this Node transform, float y) =>
        transform.WorldPosition = transform.WorldPosition with { Y = y };

    public static void SetPositionZ(this Node transform, float z) =>
        transform.WorldPosition = transform.WorldPosition with { Z = z };

    public static void AddPositionX(this Node transform, float x) => transform.WorldPosition += new Vector3(x, 0, 0);

    public static void AddPositionY(this Node transform, float y) => transform.WorldPosition += new Vector3(0, y, 0);

    public static void AddPositionZ(this Node transform, float z) => transform.WorldPosition += new Vector3(0, 0, z);

    public static void SetScaleX(this Node transform, float x) => transform.Scale = transform.Scale with { X = x };

    public static void SetScaleY(this Node transform, float y) => transform.Scale = transform.Scale with { Y = y };

    /// <summary>
    /// Negates the current value instead of setting a fixed sign, so a scale of 2 becomes -2 and a
    /// second call restores 2.
    /// </summary>
    public static void FlipX(this Node transform) => transform.SetScaleX(-transform.Scale.X);

    public static void FlipY(this Node transform) => transform.SetScaleY(-transform.Scale.Y);
}
