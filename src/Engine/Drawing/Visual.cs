using System.Numerics;

namespace KivoChess.Engine;

/// <summary>Base class of components that draw something.</summary>
public abstract class Visual : Component
{
    private DrawOrder? _order;
    private Tween? _tintFade;
    internal DrawnLook LastLook;

    [Authored]
    public virtual Color Color
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    /// <summary>Whether the visual takes touches. Fully transparent visuals can do so too.</summary>
    [Authored]
    public bool TakesTouches { get; set; }

    /// <summary>Drawing order, or null for that of the nearest canvas above.</summary>
    [Authored]
    public DrawOrder? Order
    {
        get => _order;
        set
        {
            if (_order == value)
                return;
            _order = value;
            if (On)
                World.Renderer.InvalidateDrawList(Node);
        }
    }

    /// <summary>
    /// Colour that everything drawn is multiplied by. Controls use it while they are pressed or disabled.
    /// </summary>
    public Color Tint
    {
        get;
        set => Set(ref field, value);
    } = Color.White;

    /// <summary>
    /// Changes the tint over a time in seconds, or at once if it is 0. A derived class may also change the tint of
    /// other visuals.
    /// </summary>
    public virtual void CrossFadeTint(Color tint, float seconds)
    {
        _tintFade?.Stop();
        if (seconds <= 0)
            Tint = tint;
        else
            _tintFade = this.TintTo(tint, seconds).RealTime();
    }

    /// <summary>Area in the visual's own space that reacts to touches.</summary>
    public virtual Rect Area => Node is Box box ? box.Rect : default;

    /// <summary>
    /// Rectangle in the visual's own space outside which it draws nothing, or null if unknown. Without a graphics card,
    /// each change of a visual without known bounds draws the whole window again.
    /// </summary>
    protected internal virtual Rect? DrawnBounds => null;

    protected abstract void Draw(in Pen pen);

    /// <summary>Sets a field and requests a new frame if the value has changed.</summary>
    protected void Set<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (On)
            World.Renderer.InvalidateLook(Node);
    }

    internal void DrawWith(in Pen pen) => Draw(pen);

    /// <summary>
    /// Returns whether the visual's area contains a point. The point is in world space, because it is compared with
    /// many visuals.
    /// </summary>
    internal bool Covers(Vector2 world) =>
        Matrix3x2.Invert(Node.ToWorld, out var back) && Area.Contains(Vector2.Transform(world, back));
}
