namespace KivoChess.Engine;

/// <summary>Tells the group around a box how large the box should be. -1 leaves a size to the others on the box.</summary>
[PackSafe]
public sealed class SizeHint : LayoutPart, ISized
{
    [Authored] public float MinWidth { get; set => Set(ref field, value); } = -1;
    [Authored] public float MinHeight { get; set => Set(ref field, value); } = -1;
    [Authored] public float PreferredWidth { get; set => Set(ref field, value); } = -1;
    [Authored] public float PreferredHeight { get; set => Set(ref field, value); } = -1;
    [Authored] public float FlexibleWidth { get; set => Set(ref field, value); } = -1;
    [Authored] public float FlexibleHeight { get; set => Set(ref field, value); } = -1;

    /// <summary>A hint outranks texts and groups on the same box unless it is told otherwise.</summary>
    [Authored] public int Rank { get; set => Set(ref field, value); } = 1;

    public SizeRequest GetSizeRequest(Axis axis) => axis == Axis.Horizontal
        ? new(MinWidth, PreferredWidth, FlexibleWidth)
        : new(MinHeight, PreferredHeight, FlexibleHeight);
}
