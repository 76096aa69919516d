using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// State of the finger or mouse for event handlers. Positions are in screen pixels, from the lower left corner.
/// </summary>
public sealed class Pointer
{
    private readonly World _world;

    internal Pointer(World world) => _world = world;

    public Vector2 Position { get; internal set; }

    /// <summary>Position where the current or last press started.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Distance of the last movement.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Steps of the mouse wheel: Y forwards, X to the right.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool Pressed { get; internal set; }

    /// <summary>
    /// Whether the current press ends because the system took the pointer away. Only set while the handlers are called.
    /// </summary>
    public bool Lost { get; internal set; }

    public Vector3 WorldPosition => _world.Camera.FromPixels(Position);

    /// <summary>Returns the position in a box's own space, relative to its pivot.</summary>
    public Vector2 PositionIn(Box box) => box.ToLocal(WorldPosition);

    /// <summary>
    /// Leaves a drag to the next handler above. Call this in <see cref="IDrag.OnDragBegin"/>, or in <see
    /// cref="IWheel.OnWheel"/> for one turn of the wheel. Returns false if there is no other handler, and the caller
    /// has to handle it.
    /// </summary>
    public bool PassOn()
    {
        if (!CanPassOn)
            return false;
        IsPassedOn = true;
        return true;
    }

    /// <summary>
    /// Returns the nearest component of this type, on the node under the pointer or above it, or null.
    /// </summary>
    public T? Over<T>()
        where T : class
    {
        for (var node = _world.Input.Hit(Position); node is not null; node = node.Parent)
            if (node.Get<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Whether the last handler has passed the drag or wheel event on.</summary>
    public bool IsPassedOn { get; internal set; }

    internal bool CanPassOn { get; set; }
}
