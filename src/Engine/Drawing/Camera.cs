using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Defines the visible part of the world. The view is always straight from the front with Y upwards, and nothing gets
/// smaller with distance.
/// </summary>
public sealed class Camera
{
    private readonly Renderer _renderer;

    internal Camera(Renderer renderer) => _renderer = renderer;

    /// <summary>Half the height of the view in world units.</summary>
    public float HalfHeight
    {
        get;
        set => Set(ref field, value);
    } = 5;

    /// <summary>Middle of the view.</summary>
    public Vector3 Position
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>
    /// Size of the game's screen in pixels. A device profile can set another size than that of the window.
    /// </summary>
    public Vector2 Pixels
    {
        get;
        internal set => Set(ref field, value);
    } = new(1080, 2340);

    /// <summary>Colour where nothing is drawn, also beside the screen if the window has another shape.</summary>
    public Color Background
    {
        get;
        set => Set(ref field, value);
    } = Color.Black;

    /// <summary>Size of the view in world units.</summary>
    public Vector2 ViewSize => new(2 * HalfHeight * Pixels.X / Pixels.Y, 2 * HalfHeight);

    /// <summary>Raised when size, position or screen have changed. Root canvases then follow.</summary>
    internal event Action? Changed;

    /// <summary>Converts a point of the world to fractions of the view, from the lower left.</summary>
    public Vector2 ToViewFraction(Vector3 world) =>
        (new Vector2(world.X - Position.X, world.Y - Position.Y)) / ViewSize + new Vector2(0.5f);

    /// <summary>Converts fractions of the view to a point of the world, on the plane of the board.</summary>
    public Vector3 FromViewFraction(Vector2 fraction) =>
        new(new Vector2(Position.X, Position.Y) + (fraction - new Vector2(0.5f)) * ViewSize, 0);

    /// <summary>
    /// Converts a point of the world to pixels of the game's screen. Positions of pointers have the same unit.
    /// </summary>
    public Vector2 ToPixels(Vector3 world) => ToViewFraction(world) * Pixels;

    public Vector3 FromPixels(Vector2 pixels) => FromViewFraction(pixels / Pixels);

    /// <summary>Returns the transformation from world units to the pixels of a surface, with Y downwards.</summary>
    internal Matrix3x2 ToSurface(Vector2 size)
    {
        var scale = size / ViewSize;
        return new(scale.X, 0, 0, -scale.Y, size.X / 2 - Position.X * scale.X, size.Y / 2 + Position.Y * scale.Y);
    }

    private void Set<T>(ref T field, T value)
        where T : IEquatable<T>
    {
        if (field.Equals(value))
            return;
        field = value;
        Changed?.Invoke();
        _renderer.RedrawAll();
    }
}
