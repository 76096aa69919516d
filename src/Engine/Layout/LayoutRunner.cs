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
    private const int MaxRounds = 4;

    private readonly List<Arranger> _arrangers = [];
    private readonly List<(Component Hook, Box Box, Vector2 Reported)> _sizeHooks = [];
    private bool _hasChanges;
    private int _notifyDepth;

    public void Add(Arranger arranger) => _arrangers.Add(arranger);
    public void Remove(Arranger arranger) => _arrangers.Remove(arranger);

    /// <summary>The component, an <see cref="ISizeHook"/>, hears of every size that the box has after a layout step, beginning with the first.</summary>
    public void AddSizeHook(Component hook, Box box)
    {
        _sizeHooks.Add((hook, box, new(float.NaN)));
        _hasChanges = true;
    }

    /// <summary>For changes that are no group's business, such as another screen: whoever got another size finds out by itself.</summary>
    public void RequestRun() => _hasChanges = true;

    /// <summary>
    /// Something changed that a group may care about: a size, a text, a child. The word goes up from the node for as long
    /// as there are groups, because each of them may now want another size itself.
    /// </summary>
    public void Changed(Node node)
    {
        _hasChanges = true;
        MarkOutdated(node);
        for (var above = node.Parent; above is not null && MarkOutdated(above); above = above.Parent) { }
    }

    /// <summary>Brings everything up to date inside the call; the box's own window may still be switched off.</summary>
    public void LayOutNow(Box box)
    {
        Changed(box);
        if (!box.ActiveInTree) ArrangeInactive(box);
        Run();
    }

    public void Run()
    {
        for (var round = 0; _hasChanges && round < MaxRounds; round++)
        {
            _hasChanges = false;
            Arrange(_arrangers);
            CallSizeHooks();
        }
    }

    private static bool MarkOutdated(Node node)
    {
        var found = false;
        for (var i = 0; i < node.Components.Count; i++)
        {
            if (node.Components[i] is not Arranger arranger) continue;
            arranger.IsOutdated = true;
            found = true;
        }
        return found;
    }

    private void ArrangeInactive(Node node)
    {
        while (node.Parent is { ActiveInTree: false } above) node = above;
        List<Arranger> asleep = [];
        node.Collect(asleep, activeOnly: false);
        Arrange(asleep);
    }

    private void Arrange(List<Arranger> arrangers)
    {
        SortByDepth(arrangers);
        // The second time nearly always finds nothing; only what keeps its shape turns a new height into a new width.
        for (var again = 0; again < MaxRounds; again++)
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
            try { any |= arranger.ArrangeIfNeeded(axis); }
            catch (Exception problem) { world.Log.Error(problem, arranger); }
        }
        return any;
    }

    /// <summary>The list is nearly always in order already, and then this is one walk along it.</summary>
    private static void SortByDepth(List<Arranger> arrangers)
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
    private void CallSizeHooks()
    {
        if (_notifyDepth == MaxRounds) return;
        _notifyDepth++;
        var count = _sizeHooks.Count;
        for (var i = 0; i < count; i++)
        {
            var (hook, box, reported) = _sizeHooks[i];
            if (!hook.On || box.Size == reported) continue;
            _sizeHooks[i] = (hook, box, box.Size);
            try { ((ISizeHook)hook).OnSizeChanged(); }
            catch (Exception problem) { world.Log.Error(problem, hook); }
        }
        if (--_notifyDepth == 0) _sizeHooks.RemoveAll(static entry => !entry.Hook.Alive);
    }
}
