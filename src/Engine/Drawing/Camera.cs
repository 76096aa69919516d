using System.Numerics;

namespace KivoChess.Engine;

/// <summary>The one view on the world: straight from the front, y upwards, nothing gets smaller with distance.</summary>
public sealed class Camera
{
    private readonly Renderer _renderer;

    internal Camera(Renderer renderer) => _renderer = renderer;

    /// <summary>Half the height of the view in world units.</summary>
    public float Size { get; set => Set(ref field, value); } = 5;

    /// <summary>The middle of the view.</summary>
    public Vector3 Position { get; set => Set(ref field, value); }

    /// <summary>The screen as the game is told: the device profile's pixels, not the window's.</summary>
    public Vector2 Pixels { get; internal set => Set(ref field, value); } = new(1080, 2340);

    /// <summary>What shows where nothing is drawn, also beside the screen in a window of another shape.</summary>
    public Color Background { get; set => Set(ref field, value); } = Color.Black;

    /// <summary>The view's size in world units.</summary>
    public Vector2 ViewSize => new(2 * Size * Pixels.X / Pixels.Y, 2 * Size);

    /// <summary>Size, place or screen changed: root canvases follow.</summary>
    internal event Action? Changed;

    /// <summary>A point of the world as fractions of the view, from the lower left.</summary>
    public Vector2 ToView(Vector3 world) => (new Vector2(world.X - Position.X, world.Y - Position.Y)) / ViewSize + new Vector2(0.5f);

    /// <summary>The point of the world, on the board's plane, at these fractions of the view.</summary>
    public Vector3 FromView(Vector2 view) => new(new Vector2(Position.X, Position.Y) + (view - new Vector2(0.5f)) * ViewSize, 0);

    /// <summary>The same in the profile's pixels, in which pointers speak.</summary>
    public Vector2 ToPixels(Vector3 world) => ToView(world) * Pixels;

    public Vector3 FromPixels(Vector2 pixels) => FromView(pixels / Pixels);

    /// <summary>World units to the real pixels of a surface of this size, y down.</summary>
    internal Matrix3x2 ToSurface(Vector2 size)
    {
        var scale = size / ViewSize;
        return new(scale.X, 0, 0, -scale.Y, size.X / 2 - Position.X * scale.X, size.Y / 2 + Position.Y * scale.Y);
    }

    private void Set<T>(ref T field, T value) where T : IEquatable<T>
    {
        if (field.Equals(value)) return;
        field = value;
        Changed?.Invoke();
        _renderer.RedrawAll();
    }
}
