using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Draws a picture in world units, on a node that needs no box. Used for the pieces on the board and the marks around
/// them.
/// </summary>
[PackSafe]
public sealed class Sprite : Visual
{
    [Authored]
    public Picture? Picture
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public Vector2 Size
    {
        get;
        set => Set(ref field, value);
    } = Vector2.One;

    /// <summary>Point of the picture that is at the node's position, as a fraction from the lower left.</summary>
    [Authored]
    public Vector2 Pivot
    {
        get;
        set => Set(ref field, value);
    } = new(0.5f);

    public override Rect Area => new(-Pivot.X * Size.X, -Pivot.Y * Size.Y, Size.X, Size.Y);

    protected internal override Rect? DrawnBounds => Area;

    protected override void Draw(in Pen pen) => pen.Draw(Picture, Area, Color);
}
