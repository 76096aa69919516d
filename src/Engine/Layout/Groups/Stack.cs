/*
 * Measuring and arranging both start from GetChildRequest, so the size a stack requests and the
 * slots it hands out rest on the same numbers. SumRequests combines these child requests,
 * GetSizeRequest adds the padding, and Arrange handles one axis per call, either dividing the room
 * along the stack or aligning each child on its own across it. Nothing is stored between calls
 * except the settings.
 */
namespace KivoChess.Engine;

/// <summary>
/// Arranges its children in a row or column. First each child gets its minimum size, then all grow evenly towards their
/// preferred sizes, and the remaining space goes to those with a flexible size.
/// </summary>
[PackSafe]
public sealed class Stack : ChildArranger
{
    [Authored]
    public Axis Axis
    {
        get;
        set => Set(ref field, value);
    } = Axis.Down;

    [Authored]
    public float Gap
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Gives each child a part of the remaining space.</summary>
    [Authored]
    public bool SpreadWidth
    {
        get;
        set => Set(ref field, value);
    }

    [Authored]
    public bool SpreadHeight
    {
        get;
        set => Set(ref field, value);
    }

    /// <summary>Whether to set the size of the children. Otherwise they are only placed.</summary>
    [Authored]
    public bool SizesWidth
    {
        get;
        set => Set(ref field, value);
    } = true;

    [Authored]
    public bool SizesHeight
    {
        get;
        set => Set(ref field, value);
    } = true;

    public override SizeRequest GetSizeRequest(Axis axis)
    {
        var all = SumRequests(axis);
        var padding = Padding.Get(axis);
        // Flexible is a weight for sharing spare room, not a length, so padding is not added to
        // it.
        return new(all.Min + padding, all.Preferred + padding, all.Flexible);
    }

    /// <summary>
    /// Fit asks this too and leaves its box alone where the result is true, so that the two do not
    /// set the same size.
    /// </summary>
    internal override bool SetsChildSize(Axis axis) => axis == Axis.Horizontal ? SizesWidth : SizesHeight;

    private protected override void Arrange(Axis axis)
    {
        if (axis == Axis)
            ArrangeAlong(axis);
        else
            ArrangeAcross(axis);
    }

    private void ArrangeAlong(Axis axis)
    {
        var all = SumRequests(axis);
        var room = InnerSize(axis);
        // With two children of 20 to 60 and a gap of 10, the sums are 50 and 130. A room of 90
        // gives growth 0.5, so both slots are 40. Below the minimum, growth stays 0 and the
        // children overflow. The check also prevents a division by zero.
        var growth = all.Preferred > all.Min ? Math.Clamp((room - all.Min) / (all.Preferred - all.Min), 0, 1) : 1;
        var spare = Math.Max(room - all.Preferred, 0);
        var share = all.Flexible > 0 ? spare / all.Flexible : 0;
        // Flexible children use up the spare room, so alignment only shifts the row if there are
        // none.
        var at = all.Flexible > 0 ? 0 : spare * SpareShareBefore(axis);
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child)
                continue;
            var request = GetChildRequest(child, axis);
            var slot = float.Lerp(request.Min, request.Preferred, growth) + request.Flexible * share;
            var size = SetsChildSize(axis) ? slot : request.Preferred;
            // Slot and size differ only for a child that keeps its own size, which is then aligned
            // within its slot.
            PlaceChild(child, axis, at + (slot - size) * SpareShareBefore(axis), size);
            at += slot + Gap;
        }
    }

    private void ArrangeAcross(Axis axis)
    {
        var room = InnerSize(axis);
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child)
                continue;
            var request = GetChildRequest(child, axis);
            // The minimum wins even over the room, so a child can extend beyond the padding.
            var size = SetsChildSize(axis)
                ? Math.Max(request.Min, request.Flexible > 0 ? room : Math.Min(room, request.Preferred))
                : request.Preferred;
            PlaceChild(child, axis, (room - size) * SpareShareBefore(axis), size);
        }
    }

    /// <summary>
    /// Returns the total size request of the children: the sum along the stack, and the largest one across it.
    /// </summary>
    private SizeRequest SumRequests(Axis axis)
    {
        float min = 0;
        float preferred = 0;
        float flexible = 0;
        float gap = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child)
                continue;
            var request = GetChildRequest(child, axis);
            if (axis == Axis)
            {
                min = min + gap + request.Min;
                preferred = preferred + gap + request.Preferred;
                flexible = flexible + request.Flexible;
                // Set only after the first active child, so n children count n - 1 gaps and
                // inactive ones add none.
                gap = Gap;
            }
            else
            {
                min = Math.Max(min, request.Min);
                preferred = Math.Max(preferred, request.Preferred);
                flexible = Math.Max(flexible, request.Flexible);
            }
        }
        return new(min, preferred, flexible);
    }

    private SizeRequest GetChildRequest(Box child, Axis axis)
    {
        var spread = axis == Axis.Horizontal ? SpreadWidth : SpreadHeight;
        if (SetsChildSize(axis))
        {
            var request = SizeRequest.Of(child, axis);
            return spread ? request with { Flexible = Math.Max(request.Flexible, 1) } : request;
        }
        // Fit is asked first because outer boxes are arranged before inner ones, so the child's
        // current size may be outdated. Equal minimum and preferred sizes keep growth from
        // changing it.
        var kept = child.Get<Fit>()?.SizeAlong(axis) ?? child.Size.Get(axis);
        return new(kept, kept, spread ? 1 : 0);
    }
}
