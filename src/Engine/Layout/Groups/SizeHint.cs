namespace KivoChess.Engine;

/// <summary>
/// Tells the layout group around its box how large the box should be. -1 leaves a size to the other components on the
/// box.
/// </summary>
[PackSafe]
public sealed class SizeHint : LayoutPart, ISized
{
    [Authored]
    public float MinWidth
    {
        get;
        set => Set(ref field, value);
    } = -1;

    [Authored]
    public float MinHeight
    {
        get;
        set => Set(ref field, value);
    } = -1;

    [Authored]
    public float PreferredWidth
    {
        get;
        set => Set(ref field, value);
    } = -1;

    [Authored]
    public float PreferredHeight
    {
        get;
        set => Set(ref field, value);
    } = -1;

    [Authored]
    public float FlexibleWidth
    {
        get;
        set => Set(ref field, value);
    } = -1;

    [Authored]
    public float FlexibleHeight
    {
        get;
        set => Set(ref field, value);
    } = -1;

    /// <summary>Priority of the hint. By default it is higher than that of texts and groups on the same box.</summary>
    [Authored]
    public int Rank
    {
        get;
        set => Set(ref field, value);
    } = 1;

    public SizeRequest GetSizeRequest(Axis axis) =>
        axis == Axis.Horizontal
            ? new(MinWidth, PreferredWidth, FlexibleWidth)
            : new(MinHeight, PreferredHeight, FlexibleHeight);
}
