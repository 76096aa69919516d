namespace KivoChess.Engine;

/// <summary>
/// A row or a column. Its room is shared out in three steps: every child gets its minimum, then all grow towards their
/// preferred sizes in proportion, and what is left goes to those with a flexible size.
/// </summary>
[PackSafe]
public sealed class Stack : ChildArranger
{
    [Authored] public Axis Axis { get; set => Set(ref field, value); } = Axis.Down;
    [Authored] public float Gap { get; set => Set(ref field, value); }

    /// <summary>Every child takes part in sharing out the room that is left over.</summary>
    [Authored] public bool SpreadWidth { get; set => Set(ref field, value); }
    [Authored] public bool SpreadHeight { get; set => Set(ref field, value); }

    /// <summary>Switched off, the children keep the size they have and are only placed.</summary>
    [Authored] public bool SizesWidth { get; set => Set(ref field, value); } = true;
    [Authored] public bool SizesHeight { get; set => Set(ref field, value); } = true;

    public override SizeWish Wish(Axis axis)
    {
        var all = Children(axis);
        var padding = Padding.Get(axis);
        return new(all.Min + padding, all.Preferred + padding, all.Flexible);
    }

    internal override bool Sizes(Axis axis) => axis == Axis.Horizontal ? SizesWidth : SizesHeight;

    private protected override void Arrange(Axis axis)
    {
        if (axis == Axis) ArrangeAlong(axis); else ArrangeAcross(axis);
    }

    private void ArrangeAlong(Axis axis)
    {
        var all = Children(axis);
        var room = FreeRoom(axis);
        var growth = all.Preferred > all.Min ? Math.Clamp((room - all.Min) / (all.Preferred - all.Min), 0, 1) : 1;
        var spare = Math.Max(room - all.Preferred, 0);
        var share = all.Flexible > 0 ? spare / all.Flexible : 0;
        var at = all.Flexible > 0 ? 0 : spare * Before(axis);
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child) continue;
            var wish = WishOf(child, axis);
            var slot = float.Lerp(wish.Min, wish.Preferred, growth) + wish.Flexible * share;
            var size = Sizes(axis) ? slot : wish.Preferred;
            Put(child, axis, at + (slot - size) * Before(axis), size);
            at += slot + Gap;
        }
    }

    private void ArrangeAcross(Axis axis)
    {
        var room = FreeRoom(axis);
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child) continue;
            var wish = WishOf(child, axis);
            var size = Sizes(axis) ? Math.Max(wish.Min, wish.Flexible > 0 ? room : Math.Min(room, wish.Preferred)) : wish.Preferred;
            Put(child, axis, (room - size) * Before(axis), size);
        }
    }

    /// <summary>The wishes of all children together: one after the other along the stack, the largest across it.</summary>
    private SizeWish Children(Axis axis)
    {
        float min = 0, preferred = 0, flexible = 0, gap = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (ChildAt(i) is not { } child) continue;
            var wish = WishOf(child, axis);
            if (axis == Axis)
            {
                (min, preferred, flexible) = (min + gap + wish.Min, preferred + gap + wish.Preferred, flexible + wish.Flexible);
                gap = Gap;
            }
            else (min, preferred, flexible) = (Math.Max(min, wish.Min), Math.Max(preferred, wish.Preferred), Math.Max(flexible, wish.Flexible));
        }
        return new(min, preferred, flexible);
    }

    private SizeWish WishOf(Box child, Axis axis)
    {
        var spread = axis == Axis.Horizontal ? SpreadWidth : SpreadHeight;
        if (Sizes(axis))
        {
            var wish = SizeWish.Of(child, axis);
            return spread ? wish with { Flexible = Math.Max(wish.Flexible, 1) } : wish;
        }
        var kept = child.Get<Fit>()?.SizeAlong(axis) ?? child.Size.Get(axis);
        return new(kept, kept, spread ? 1 : 0);
    }
}
