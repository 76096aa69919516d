using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// The layout step. It knows every active arranger; a change marks those that depend on it, and a run goes through them
/// from the outermost inwards: first widths, then heights, because the height of a text depends on its width.
/// When nothing changed, a run costs nothing.
/// </summary>
internal sealed class LayoutRunner(World world)
{
    /// <summary>Size hooks may change things again. What does not come to rest goes on in the next frame.</summary>
    private const int MostRounds = 4;

    private readonly List<Arranger> _arrangers = [];
    private readonly List<(Component Hook, Box Box, Vector2 Told)> _watched = [];
    private bool _changed;
    private int _telling;

    public void Add(Arranger arranger) => _arrangers.Add(arranger);
    public void Remove(Arranger arranger) => _arrangers.Remove(arranger);

    /// <summary>The component, an <see cref="ISizeHook"/>, hears of every size that the box has after a layout step, beginning with the first.</summary>
    public void Watch(Component hook, Box box)
    {
        _watched.Add((hook, box, new(float.NaN)));
        _changed = true;
    }

    /// <summary>For changes that are no group's business, such as another screen: whoever got another size finds out by itself.</summary>
    public void SizesMayDiffer() => _changed = true;

    /// <summary>
    /// Something changed that a group may care about: a size, a text, a child. The word goes up from the node for as long
    /// as there are groups, because each of them may now want another size itself.
    /// </summary>
    public void Changed(Node node)
    {
        _changed = true;
        Mark(node);
        for (var above = node.Parent; above is not null && Mark(above); above = above.Parent) { }
    }

    /// <summary>Brings everything up to date inside the call; the box's own window may still be switched off.</summary>
    public void LayOutNow(Box box)
    {
        Changed(box);
        if (!box.ActiveInTree) ArrangeAsleep(box);
        Run();
    }

    public void Run()
    {
        for (var round = 0; _changed && round < MostRounds; round++)
        {
            _changed = false;
            Arrange(_arrangers);
            TellSizes();
        }
    }

    private static bool Mark(Node node)
    {
        var found = false;
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not Arranger arranger) continue;
            arranger.Outdated = true;
            found = true;
        }
        return found;
    }

    private void ArrangeAsleep(Node node)
    {
        while (node.Parent is { ActiveInTree: false } above) node = above;
        List<Arranger> asleep = [];
        node.Collect(asleep, activeOnly: false);
        Arrange(asleep);
    }

    private void Arrange(List<Arranger> arrangers)
    {
        SortInwards(arrangers);
        // The second time nearly always finds nothing; only what keeps its shape turns a new height into a new width.
        for (var again = 0; again < MostRounds; again++)
        {
            var widths = Arrange(arrangers, Axis.Horizontal);
            var heights = Arrange(arrangers, Axis.Vertical);
            if (!widths && !heights) return;
        }
    }

    private bool Arrange(List<Arranger> arrangers, Axis axis)
    {
        var any = false;
        foreach (var arranger in arrangers)
        {
            try { any |= arranger.BringUpToDate(axis); }
            catch (Exception problem) { world.Log.Error(problem, arranger); }
        }
        return any;
    }

    /// <summary>The list is nearly always in order already, and then this is one walk along it.</summary>
    private static void SortInwards(List<Arranger> arrangers)
    {
        for (var i = 0; i < arrangers.Count; i++)
        {
            var arranger = arrangers[i];
            arranger.MeasureDepth();
            var place = i;
            for (; place > 0 && arrangers[place - 1].Depth > arranger.Depth; place--) arrangers[place] = arrangers[place - 1];
            arrangers[place] = arranger;
        }
    }

    /// <summary>A hook may lay out itself and so come back here; entries therefore stay in place until the outermost call is done.</summary>
    private void TellSizes()
    {
        if (_telling == MostRounds) return;
        _telling++;
        var count = _watched.Count;
        for (var i = 0; i < count; i++)
        {
            var (hook, box, told) = _watched[i];
            if (!hook.On || box.Size == told) continue;
            _watched[i] = (hook, box, box.Size);
            try { ((ISizeHook)hook).OnSizeChanged(); }
            catch (Exception problem) { world.Log.Error(problem, hook); }
        }
        if (--_telling == 0) _watched.RemoveAll(static entry => !entry.Hook.Alive);
    }
}
