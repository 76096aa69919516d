using System.Numerics;

namespace KivoChess.Engine;

/// <summary>A component that can be seen. A look of its own is one class with one <see cref="Draw"/>.</summary>
public abstract class Visual : Component
{
    private DrawOrder? _order;
    private Tween? _tintFade;
    internal Look LastLook;

    [Authored] public virtual Color Color { get; set => Set(ref field, value); } = Color.White;

    /// <summary>Whether taps end here. What is fully transparent takes them too.</summary>
    [Authored] public bool TakesTouches { get; set; }

    /// <summary>Null: as the nearest canvas above.</summary>
    [Authored]
    public DrawOrder? Order
    {
        get => _order;
        set
        {
            if (_order == value) return;
            _order = value;
            if (On) World.Renderer.ListChanged(Node);
        }
    }

    /// <summary>What a control lays over the colours while it is pressed or disabled; everything drawn is multiplied by it.</summary>
    public Color Tint { get; set => Set(ref field, value); } = Color.White;

    /// <summary>How a control changes the tint; 0 seconds is at once. One that stands for others passes it on to them.</summary>
    public virtual void CrossFadeTint(Color tint, float seconds)
    {
        _tintFade?.Stop();
        if (seconds <= 0) Tint = tint;
        else _tintFade = this.TintTo(tint, seconds).RealTime();
    }

    /// <summary>What the visual covers in its own space, for touches.</summary>
    public virtual Rect Area => Node is Box box ? box.Rect : default;

    /// <summary>
    /// Rectangle in the visual's own space outside of which it draws nothing, or null if that is not known. Without a graphics card, each change of a
    /// visual with an unknown reach draws the whole window again.
    /// </summary>
    protected internal virtual Rect? Reach => null;

    protected abstract void Draw(in Pen pen);

    /// <summary>Assigns and, if that changes what is seen, asks for a new picture.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (On) World.Renderer.LookChanged(Node);
    }

    internal void DrawWith(in Pen pen) => Draw(pen);

    /// <summary>The same point is asked of every visual under a finger, so it comes in the world's space.</summary>
    internal bool Covers(Vector2 world) =>
        Matrix3x2.Invert(Node.ToWorld, out var back) && Area.Contains(Vector2.Transform(world, back));
}
