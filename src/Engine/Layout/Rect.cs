using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// A rectangle without rotation. X and Y are its lower left corner, because Y always increases upwards.
/// </summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect Between(float left, float bottom, float right, float top) =>
        new(left, bottom, right - left, top - bottom);

    public bool Contains(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;

    public Rect Without(Insets insets) =>
        Between(Left + insets.Left, Bottom + insets.Bottom, Right - insets.Right, Top - insets.Top);
}

/// <summary>Distances from the four edges, inwards. In templates the order is left, top, right, bottom.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>
/// Area of the parent that a box follows: two corners as fractions of the parent, from the lower left.
/// </summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max)
{
    public static readonly Anchors Center = new(new(0.5f), new(0.5f));
    public static readonly Anchors Fill = new(Vector2.Zero, Vector2.One);

    public Vector2 Span => Max - Min;
}

/// <summary>
/// Right and Down are other names for the two axes. Templates use them to say in which direction children follow each
/// other.
/// </summary>
public enum Axis
{
    Horizontal,
    Vertical,
    Right = Horizontal,
    Down = Vertical,
}

public enum Edge
{
    Left,
    Top,
    Right,
    Bottom,
}
