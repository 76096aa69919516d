namespace KivoChess.Engine;

/// <summary>
/// Makes its box as large as its content requests. If a layout group around the box sets its size, this has no effect.
/// </summary>
[PackSafe]
public sealed class Fit : Arranger
{
    [Authored]
    public bool Width
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public bool Height
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Uses the smallest possible width, so that texts wrap.</summary>
    [Authored]
    public bool UsesMinWidth
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Returns the size that the box will get, or null if it keeps its own along this axis.</summary>
    internal float? SizeAlong(Axis axis)
    {
        if (!Enabled || !(axis == Axis.Horizontal ? Width : Height))
            return null;
        var request = SizeRequest.Of(Box, axis);
        return UsesMinWidth && axis == Axis.Horizontal ? request.Min : request.Preferred;
    }

    private protected override void Arrange(Axis axis)
    {
        if (Node.Parent?.Get<ChildArranger>() is { Enabled: true } group && group.SetsChildSize(axis))
            return;
        if (SizeAlong(axis) is { } size)
            Box.Resize(axis, size);
    }
}
