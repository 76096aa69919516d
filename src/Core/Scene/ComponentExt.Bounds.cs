using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Core;

/// <summary>Checks whether rectangles collide. Ignores the z coordinate.</summary>
public static partial class ComponentExt
{
    /// <summary>Minimum distance between two rectangles that must not touch.</summary>
    private const float MinGapBetweenRects = 0.0085f;

    public static bool ContainsXY(this Rect bounds1, Vector3 point) =>
        point.X >= bounds1.Left && point.X <= bounds1.Right && point.Y >= bounds1.Bottom && point.Y <= bounds1.Top;

    /// <summary>Returns whether two rectangles overlap or touch.</summary>
    public static bool IntersectsXY(this Rect bounds1, Rect bounds2, Vector3 addPosition = default)
    {
        var moved = bounds2 with { X = bounds2.X + addPosition.X, Y = bounds2.Y + addPosition.Y };
        return bounds1.Left <= moved.Right
            && moved.Left <= bounds1.Right
            && bounds1.Bottom <= moved.Top
            && moved.Bottom <= bounds1.Top;
    }

    /// <summary>
    /// Returns how far the second rectangle can move in a direction before it touches the first. Returns zero if it can
    /// move by <paramref name="addPosition"/> without touching the first.
    /// </summary>
    public static Vector3 AllowableDistanceXY(this Rect bounds1, Rect bounds2, Vector3 addPosition, Vector2 direction)
    {
        if (Is(1, 0) && bounds1.Left <= addPosition.X + bounds2.Right)
            return new(bounds1.Left - MinGapBetweenRects - bounds2.Right, 0, 0);
        if (Is(-1, 0) && bounds1.Right >= addPosition.X + bounds2.Left)
            return new(bounds1.Right + MinGapBetweenRects - bounds2.Left, 0, 0);
        if (Is(0, 1) && bounds1.Bottom <= addPosition.Y + bounds2.Top)
            return new(0, bounds1.Bottom - MinGapBetweenRects - bounds2.Top, 0);
        if (Is(0, -1) && bounds1.Top >= addPosition.Y + bounds2.Bottom)
            return new(0, bounds1.Top + MinGapBetweenRects - bounds2.Bottom, 0);
        return Vector3.Zero;

        bool Is(float x, float y) => Vector2.DistanceSquared(direction, new(x, y)) < 1e-10f;
    }
}
