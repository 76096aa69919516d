using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Everything below shows only inside this box, whatever its drawing order.</summary>
[PackSafe]
public sealed class Clip : Component
{
    internal Look LastLook;

    [Authored]
    public float Radius
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (On) World.Renderer.LookChanged(Node);
        }
    }

    /// <summary>Whether a point of the world lies inside, round corners included.</summary>
    internal bool Contains(Vector2 world)
    {
        if (!Matrix3x2.Invert(Node.ToWorld, out var back)) return false;
        var (point, rect) = (Vector2.Transform(world, back), Box.Rect);
        if (!rect.Contains(point)) return false;
        var radius = Math.Min(Radius, Math.Min(rect.Width, rect.Height) / 2);
        var beyond = Vector2.Abs(point - rect.Center) - (rect.Size / 2 - new Vector2(radius));
        return beyond.X <= 0 || beyond.Y <= 0 || beyond.LengthSquared() <= radius * radius;
    }
}
