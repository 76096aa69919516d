/*
 * Starts tweens on nodes, boxes, visuals, groups and scroll areas through extension methods. The
 * static properties pair a getter with a setter and capture nothing, so one instance serves every
 * target of its type. Each extension method picks a property, packs the goal into a Vector4
 * whatever its real type, and hands both to Animate. That finds the target's world, builds the
 * tween and lists it with the world's runner, which then advances it frame by frame. The caller
 * gets the same tween back and can still adjust it, as TurnBy does.
 */
using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Creates tweens for the values of nodes and components. Positions are relative to the parent unless the name says
/// otherwise.
/// </summary>
public static class Tweens
{
    private static readonly Property _position = Property.Of<Node>(
        node => new(node.Position, 0),
        (node, to) => node.Position = ToVector3(to)
    );
    /// <summary>
    /// Reads the whole position again at each write and replaces only X, so a tween of Y can run on
    /// the same node at the same time. A tween of _position would write X as well, and whichever
    /// advances later in the frame would win.
    /// </summary>
    private static readonly Property _positionX = Property.Of<Node>(
        node => node.Position.X,
        (node, x) => node.Position = node.Position with { X = x }
    );
    private static readonly Property _positionY = Property.Of<Node>(
        node => node.Position.Y,
        (node, y) => node.Position = node.Position with { Y = y }
    );
    private static readonly Property _worldPosition = Property.Of<Node>(
        node => new(node.WorldPosition, 0),
        (node, to) => node.WorldPosition = ToVector3(to)
    );
    private static readonly Property _scale = Property.Of<Node>(
        node => new(node.Scale, 0, 0),
        (node, to) => node.Scale = ToVector2(to)
    );
    /// <summary>
    /// Takes the angle as it is, which TurnBy needs: a turn by 720 degrees must stay two full turns
    /// and not shrink to none.
    /// </summary>
    private static readonly Property _turn = Property.Of<Node>(node => node.Turn, (node, turn) => node.Turn = turn);
    /// <summary>
    /// Reads and writes the same angle as _turn, but from 350 to 10 degrees it goes 20 forward
    /// instead of 340 back.
    /// </summary>
    private static readonly Property _shortTurn = Property.Of<Node>(
        node => node.Turn,
        (node, turn) => node.Turn = turn,
        takesShortWay: true
    );
    private static readonly Property _offset = Property.Of<Box>(
        box => new(box.Offset, 0, 0),
        (box, to) => box.Offset = ToVector2(to)
    );
    private static readonly Property _offsetX = Property.Of<Box>(
        box => box.Offset.X,
        (box, x) => box.Offset = box.Offset with { X = x }
    );
    private static readonly Property _offsetY = Property.Of<Box>(
        box => box.Offset.Y,
        (box, y) => box.Offset = box.Offset with { Y = y }
    );
    /// <summary>
    /// Writes both axes at each step, whereas _height leaves the width alone.
    /// </summary>
    private static readonly Property _size = Property.Of<Box>(
        box => new(box.Size, 0, 0),
        (box, to) =>
        {
            box.SetSize(Axis.Horizontal, to.X);
            box.SetSize(Axis.Vertical, to.Y);
        }
    );
    private static readonly Property _height = Property.Of<Box>(
        box => box.Size.Y,
        (box, height) => box.SetSize(Axis.Vertical, height)
    );
    /// <summary>
    /// Carries alpha along with the other channels, so it competes with _alpha when both run on one
    /// visual.
    /// </summary>
    private static readonly Property _color = Property.Of<Visual>(
        visual => visual.Color.ToVector(),
        (visual, to) => visual.Color = Color.FromVector(to)
    );
    private static readonly Property _tint = Property.Of<Visual>(
        visual => visual.Tint.ToVector(),
        (visual, to) => visual.Tint = Color.FromVector(to)
    );
    /// <summary>
    /// Keeps the red, green and blue that the visual has at the moment of each write.
    /// </summary>
    private static readonly Property _alpha = Property.Of<Visual>(
        visual => visual.Color.A,
        (visual, alpha) => visual.Color = visual.Color.WithAlpha(alpha)
    );
    private static readonly Property _opacity = Property.Of<Group>(
        group => group.Opacity,
        (group, opacity) => group.Opacity = opacity
    );
    private static readonly Property _scroll = Property.Of<ScrollArea>(
        area => new(area.Position, 0, 0),
        (area, to) => area.Position = ToVector2(to)
    );

    public static Tween MoveTo(this Node node, Vector3 position, float seconds) =>
        Animate(node, _position, new(position, 0), seconds);

    public static Tween MoveXTo(this Node node, float x, float seconds) => Animate(node, _positionX, new(x), seconds);

    public static Tween MoveYTo(this Node node, float y, float seconds) => Animate(node, _positionY, new(y), seconds);

    public static Tween MoveToWorld(this Node node, Vector3 position, float seconds) =>
        Animate(node, _worldPosition, new(position, 0), seconds);

    /// <summary>
    /// A Vector4 made from one number repeats it in all components, so 1.5 becomes 1.5 for both X
    /// and Y, and the scale stays uniform.
    /// </summary>
    public static Tween ScaleTo(this Node node, float scale, float seconds) =>
        Animate(node, _scale, new(scale), seconds);

    public static Tween ScaleTo(this Node node, Vector2 scale, float seconds) =>
        Animate(node, _scale, new(scale, 0, 0), seconds);

    /// <summary>Rotates to an angle in the shorter direction.</summary>
    public static Tween TurnTo(this Node node, float degrees, float seconds) =>
        Animate(node, _shortTurn, new(degrees), seconds);

    /// <summary>Rotates by an angle, also by more than a full turn.</summary>
    public static Tween TurnBy(this Node node, float degrees, float seconds) =>
        Animate(node, _turn, new(degrees), seconds).Relative();

    public static Tween OffsetTo(this Box box, Vector2 offset, float seconds) =>
        Animate(box, _offset, new(offset, 0, 0), seconds);

    public static Tween OffsetXTo(this Box box, float x, float seconds) => Animate(box, _offsetX, new(x), seconds);

    public static Tween OffsetYTo(this Box box, float y, float seconds) => Animate(box, _offsetY, new(y), seconds);

    public static Tween SizeTo(this Box box, Vector2 size, float seconds) =>
        Animate(box, _size, new(size, 0, 0), seconds);

    public static Tween HeightTo(this Box box, float height, float seconds) =>
        Animate(box, _height, new(height), seconds);

    public static Tween ColorTo(this Visual visual, Color color, float seconds) =>
        Animate(visual, _color, color.ToVector(), seconds);

    public static Tween TintTo(this Visual visual, Color tint, float seconds) =>
        Animate(visual, _tint, tint.ToVector(), seconds);

    public static Tween FadeTo(this Visual visual, float alpha, float seconds) =>
        Animate(visual, _alpha, new(alpha), seconds);

    /// <summary>
    /// Changes the group's own opacity and leaves the colours of its visuals untouched.
    /// </summary>
    public static Tween FadeTo(this Group group, float opacity, float seconds) =>
        Animate(group, _opacity, new(opacity), seconds);

    /// <summary>Scrolls to a position from 0 to 1 in each direction, as in <see cref="ScrollArea.Position"/>.</summary>
    public static Tween ScrollTo(this ScrollArea area, Vector2 position, float seconds) =>
        Animate(area, _scroll, new(position, 0, 0), seconds);

    private static Tween Animate(Node node, Property property, Vector4 to, float seconds) =>
        Animate(node, node.World, property, to, seconds);

    private static Tween Animate(Component part, Property property, Vector4 to, float seconds) =>
        Animate(part, part.World, property, to, seconds);

    /// <summary>
    /// The tween must be listed as well as built, because the runner advances only what is in its
    /// list. One created while the runner is advancing the others waits for the next frame.
    /// </summary>
    private static Tween Animate(object target, World world, Property property, Vector4 to, float seconds) =>
        world.Tweens.Add(new(world.Tweens, target, property, to, seconds));

    /// <summary>
    /// Drops Z and W, which are only padding for values with two components.
    /// </summary>
    private static Vector2 ToVector2(Vector4 value) => new(value.X, value.Y);

    private static Vector3 ToVector3(Vector4 value) => new(value.X, value.Y, value.Z);
}
