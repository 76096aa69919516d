using System.Numerics;

namespace KivoChess.Engine;

/// <summary>The finger or mouse, as handlers see it. Places are in the screen's pixels, from the lower left corner.</summary>
public sealed class Pointer
{
    private readonly World _world;

    internal Pointer(World world) => _world = world;

    public Vector2 Position { get; internal set; }

    /// <summary>Where the present or last press began.</summary>
    public Vector2 PressedAt { get; internal set; }

    /// <summary>The way since the last movement.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The turn of the wheel, in steps: y forwards, x to the right.</summary>
    public Vector2 Wheel { get; internal set; }

    public bool Pressed { get; internal set; }

    /// <summary>True while handlers are told the end of a press that nobody ended: the pointer was taken away.</summary>
    public bool Lost { get; internal set; }

    public Vector3 World => _world.Camera.FromPixels(Position);

    /// <summary>The place in a box's own space, counted from its pivot.</summary>
    public Vector2 In(Box box) => box.ToLocal(World);

    /// <summary>
    /// Called in <see cref="IDrag.OnDragBegin"/>: the caller leaves the whole drag to the next handler above.
    /// False if there is none; the caller then keeps it. In <see cref="IWheel.OnWheel"/> the same for one turn of the wheel.
    /// </summary>
    public bool PassOn()
    {
        if (!CanPassOn) return false;
        IsPassedOn = true;
        return true;
    }

    /// <summary>Returns the nearest component of this type, upwards from what lies under the pointer, or null.</summary>
    public T? Over<T>() where T : class
    {
        for (var node = _world.Input.Hit(Position); node is not null; node = node.Parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>Whether the handler that was just told of a drag or of the wheel left it to the next one.</summary>
    public bool IsPassedOn { get; internal set; }

    internal bool CanPassOn { get; set; }
}
