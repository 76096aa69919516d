using System.Numerics;

namespace KivoChess.Engine;

/// <summary>
/// Updates the layout in each frame. A change marks the components that depend on it as outdated. Only these are
/// updated, from the outermost to the innermost: first widths, then heights, because the height of a text depends on
/// its width.
/// </summary>
internal sealed class LayoutRunner(World world)
{
    /// <summary>
    /// Maximum number of layout passes in one frame. Size hooks may cause further changes, and the rest is then done in
    /// the next frame.
    /// </summary>
    private const int MaxRounds = 4;

    private readonly List<Arranger> _arrangers = [];
    private readonly List<(Component Hook, Box Box, Vector2 Reported)> _sizeHooks = [];
    private bool _hasChanges;
    private int _notifyDepth;

    public void Add(Arranger arranger) => _arrangers.Add(arranger);

    public void Remove(Arranger arranger) => _arrangers.Remove(arranger);

    /// <summary>
    /// Calls the component's <see cref="ISizeHook"/> after each layout that has changed the size of the box, and after
    /// the first one.
    /// </summary>
    public void AddSizeHook(Component hook, Box box)
    {
        _sizeHooks.Add((hook, box, new(float.NaN)));
        _hasChanges = true;
    }

    /// <summary>
    /// Requests an update after a change that affects no layout group, such as another screen size. Only boxes whose
    /// size has changed are updated.
    /// </summary>
    public void RequestRun() => _hasChanges = true;

    /// <summary>
    /// Reports a change that may affect a layout group, such as a size, a text or a child. Marks the groups above the
    /// node as outdated, because each may now need another size itself. Stops at the first node without a group.
    /// </summary>
    public void Changed(Node node)
    {
        _hasChanges = true;
        MarkOutdated(node);
        for (var above = node.Parent; above is not null && MarkOutdated(above); above = above.Parent) { }
    }

    /// <summary>Updates the layout of a box before the method returns, even if its window is still inactive.</summary>
    public void LayOutNow(Box box)
    {
        Changed(box);
        if (!box.ActiveInTree)
            ArrangeInactive(box);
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
            if (node.Components[i] is not Arranger arranger)
                continue;
            arranger.IsOutdated = true;
            found = true;
        }
        return found;
    }

    private void ArrangeInactive(Node node)
    {
        while (node.Parent is { ActiveInTree: false } above)
            node = above;
        List<Arranger> asleep = [];
        node.Collect(asleep, activeOnly: false);
        Arrange(asleep);
    }

    private void Arrange(List<Arranger> arrangers)
    {
        SortByDepth(arrangers);
        // The second pass nearly always finds nothing to do. It is needed for boxes with a fixed ratio, which change
        // their width because of a new height.
        for (var again = 0; again < MaxRounds; again++)
        {
            var widths = Arrange(arrangers, Axis.Horizontal);
            var heights = Arrange(arrangers, Axis.Vertical);
            if (!widths && !heights)
                return;
        }
    }

    private bool Arrange(List<Arranger> arrangers, Axis axis)
    {
        var any = false;
        foreach (var arranger in arrangers)
        {
            try
            {
                any |= arranger.ArrangeIfNeeded(axis);
            }
            catch (Exception problem)
            {
                world.Log.Error(problem, arranger);
            }
        }
        return any;
    }

    /// <summary>
    /// Sorts the outermost arrangers first. The list is nearly always sorted already, which costs only one pass.
    /// </summary>
    private static void SortByDepth(List<Arranger> arrangers)
    {
        for (var i = 0; i < arrangers.Count; i++)
        {
            var arranger = arrangers[i];
            arranger.MeasureDepth();
            var place = i;
            for (; place > 0 && arrangers[place - 1].Depth > arranger.Depth; place--)
                arrangers[place] = arrangers[place - 1];
            arrangers[place] = arranger;
        }
    }

    /// <summary>
    /// Calls the size hooks whose box has changed. A hook may start a layout that calls this method again, so entries
    /// are removed only after the outermost call.
    /// </summary>
    private void CallSizeHooks()
    {
        if (_notifyDepth == MaxRounds)
            return;
        _notifyDepth++;
        var count = _sizeHooks.Count;
        for (var i = 0; i < count; i++)
        {
            var (hook, box, reported) = _sizeHooks[i];
            if (!hook.On || box.Size == reported)
                continue;
            _sizeHooks[i] = (hook, box, box.Size);
            try
            {
                ((ISizeHook)hook).OnSizeChanged();
            }
            catch (Exception problem)
            {
                world.Log.Error(problem, hook);
            }
        }
        if (--_notifyDepth == 0)
            _sizeHooks.RemoveAll(static entry => !entry.Hook.Alive);
    }
}
