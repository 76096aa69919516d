using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Makes its box as large as the parent allows with a fixed ratio of width to height. The box's pivot decides where the
/// remaining space is.
/// </summary>
[PackSafe]
public sealed class KeepAspect : Arranger
{
    /// <summary>Width divided by height.</summary>
    [Authored]
    public float Ratio
    {
        get;
        set => Set(ref field, value);
    } = 1;

    /// <summary>Covers the whole parent and extends beyond it, for background pictures.</summary>
    [Authored]
    public bool Cover
    {
        get;
        set => Set(ref field, value);
    }

    private protected override Vector2 AvailableSize => (Node.Parent as Box)?.Size ?? default;

    private protected override void Arrange(Axis axis)
    {
        var room = AvailableSize;
        if (Ratio <= 0)
            return;
        var height = room.X / Ratio;
        if (Cover ? height < room.Y : height > room.Y)
            height = room.Y;
        Keep(Axis.Horizontal, height * Ratio);
        Keep(Axis.Vertical, height);

        void Keep(Axis along, float size) => Box.Arrange(along, (room.Get(along) - size) * Box.Pivot.Get(along), size);
    }
}
