using System.Numerics;

namespace KivoChess.Engine;

/// <summary>An upright rectangle; x and y name its lower left corner, because y grows upwards everywhere.</summary>
public readonly record struct Rect(float X, float Y, float Width, float Height)
{
    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static Rect Between(float left, float bottom, float right, float top) => new(left, bottom, right - left, top - bottom);

    public bool Contains(Vector2 point) => point.X >= Left && point.X < Right && point.Y >= Bottom && point.Y < Top;

    public Rect Without(Insets insets) => Between(Left + insets.Left, Bottom + insets.Bottom, Right - insets.Right, Top - insets.Top);
}

/// <summary>Distances from the four edges, inwards. Templates write them in this order: left, top, right, bottom.</summary>
public readonly record struct Insets(float Left, float Top, float Right, float Bottom)
{
    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>The part of the parent box that a box spans: two corners as fractions of the parent, from the lower left.</summary>
public readonly record struct Anchors(Vector2 Min, Vector2 Max)
{
    public static readonly Anchors Center = new(new(0.5f), new(0.5f));
    public static readonly Anchors Fill = new(Vector2.Zero, Vector2.One);

    public Vector2 Span => Max - Min;
}

/// <summary>Templates say which way children follow each other; that names the same two axes.</summary>
public enum Axis { Horizontal, Vertical, Right = Horizontal, Down = Vertical }

public enum Edge { Left, Top, Right, Bottom }
