using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Hides the parts of all child nodes that are outside this node's box, whatever the drawing order.</summary>
[PackSafe]
public sealed class Clip : Component
{
    internal DrawnLook LastLook;

    [Authored]
    public float Radius
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (On)
                World.Renderer.InvalidateLook(Node);
        }
    }

    /// <summary>
    /// Returns whether a point of the world is inside the visible area. Rounded corners are considered.
    /// </summary>
    internal bool Contains(Vector2 world)
    {
        if (!Matrix3x2.Invert(Node.ToWorld, out var back))
            return false;
        var (point, rect) = (Vector2.Transform(world, back), Box.Rect);
        if (!rect.Contains(point))
            return false;
        var radius = Math.Min(Radius, Math.Min(rect.Width, rect.Height) / 2);
        var beyond = Vector2.Abs(point - rect.Center) - (rect.Size / 2 - new Vector2(radius));
        return beyond.X <= 0 || beyond.Y <= 0 || beyond.LengthSquared() <= radius * radius;
    }
}
