using System.Numerics;
using SkiaSharp;

namespace KivoChess.Engine;

/// <summary>
/// Lists all visuals below a node, sorted from back to front. It is built again only when visuals are added, removed or
/// sorted differently, not when they move or fade.
/// </summary>
internal sealed class DrawList
{
    private const int IndexBits = 20;
    private const int DepthBits = 20;
    private const int MaxEntries = 1 << IndexBits;

    private readonly record struct Entry(Visual Visual, int Clip, int Group);

    private readonly record struct Scope(int Clip, int Group, DrawOrder Order);

    // The sort key of a visual is one number: layer, order, depth (nearer is later) and position in the tree. Its
    // lowest bits are the index of the entry, so that only numbers have to be sorted.
    private ulong[] _sortKeys = new ulong[256];
    private Entry[] _entries = new Entry[256];
    private int _count;

    // The first element of each list stands for "no clip" or "no group". "Above" is the index of the next outer clip or
    // group.
    private readonly List<(Clip? Clip, int Above)> _clips = [];
    private readonly List<(Group? Group, int Above)> _groups = [];
    private float[] _opacities = new float[16];

    private readonly HashSet<Visual> _failedVisuals = [];

    public int Count => _count;

    public void Build(Node top) => Build(top, includesTop: true);

    /// <summary>Builds the list from the children of a node, without the visuals of the node itself.</summary>
    public void BuildFromChildren(Node top) => Build(top, includesTop: false);

    private void Build(Node top, bool includesTop)
    {
        var before = _count;
        _count = 0;
        _clips.Clear();
        _groups.Clear();
        _clips.Add((null, -1));
        _groups.Add((null, -1));
        if (includesTop)
            Add(top, default);
        else
            AddChildren(top, default);
        if (_count < before)
            // Clears the unused entries, otherwise the array would keep destroyed objects in memory.
            Array.Clear(_entries, _count, before - _count);
        Array.Sort(_sortKeys, 0, _count);
        _failedVisuals.RemoveWhere(static visual => !visual.Alive);
    }

    private void Add(Node node, Scope scope)
    {
        if (!node.Active)
            return;
        var components = node.Components; // uses an index, because enumerating the interface would allocate
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is Canvas canvas)
            {
                if (!canvas.Enabled)
                    return;
                if (canvas.Order is { } order)
                    scope = scope with { Order = order };
            }
            else if (components[i] is Group { Enabled: true } group)
            {
                _groups.Add((group, group.Alone ? 0 : scope.Group));
                scope = scope with { Group = _groups.Count - 1 };
            }
        }
        var inside = scope;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is Shadow { Enabled: true } shadow)
                Add(shadow, scope); // a shadow is drawn below the other visuals of its node
            else if (components[i] is Clip { Enabled: true } clip)
            {
                _clips.Add((clip, scope.Clip));
                inside = scope with { Clip = _clips.Count - 1 };
            }
        }
        var hasStage = false;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not Visual { Enabled: true } visual || visual is Shadow)
                continue;
            Add(visual, scope);
            if (visual is not Stage stage)
                continue;
            hasStage = true;
            stage.Build();
        }
        if (!hasStage)
            AddChildren(node, inside);
    }

    private void AddChildren(Node node, in Scope scope)
    {
        for (var i = 0; i < node.Children.Count; i++)
            Add(node.Children[i], scope);
    }

    private void Add(Visual visual, in Scope scope)
    {
        if (_count == MaxEntries)
            return;
        if (_count == _entries.Length)
        {
            Array.Resize(ref _entries, _count * 2);
            Array.Resize(ref _sortKeys, _count * 2);
        }
        _entries[_count] = new(visual, scope.Clip, scope.Group);
        _sortKeys[_count] = GetSortKey(visual.Order ?? scope.Order, visual.Node.WorldDepth) | (uint)_count;
        _count++;
    }

    private static ulong GetSortKey(DrawOrder order, float depth)
    {
        const int middle = 1 << (DepthBits - 1);
        // Rounded to thousandths, because the parents' scales cause small errors.
        var nearness = (ulong)Math.Clamp(middle - (long)MathF.Round(depth * 1000), 0, 2 * middle - 1);
        var rank = (ulong)(Math.Clamp(order.Order, short.MinValue, short.MaxValue) - short.MinValue);
        return (ulong)order.Layer << 56 | rank << (DepthBits + IndexBits) | nearness << IndexBits;
    }

    /// <summary>Marks the parts of the picture that look different from the last picture.</summary>
    public void FindChanges(ScreenRegions regions, in Matrix3x2 toSurface, float opacity = 1)
    {
        ComputeOpacities(opacity);
        for (var i = 1; i < _clips.Count; i++)
        {
            var clip = _clips[i].Clip!;
            if (clip.LastLook == default)
                regions.MarkAllChanged(); // a new clip hides what was visible around it
            regions.Compare(
                ref clip.LastLook,
                new(clip.Node.ToWorld * toSurface, clip.Box.Rect, clip.Box.Rect, Color.White, clip.Node.LookVersion)
            );
        }
        for (var i = 0; i < _count; i++)
        {
            var (visual, _, group) = _entries[i];
            var tone = visual.Tint * new Color(1, 1, 1, _opacities[group]);
            DrawnLook look = default;
            try
            {
                if (tone.A > 0)
                    look = new(
                        visual.Node.ToWorld * toSurface,
                        visual.Area,
                        visual.DrawnBounds,
                        tone,
                        visual.Node.LookVersion
                    );
            }
            catch (Exception)
            {
                // Not logged here, because drawing the visual fails too and then logs the exception.
                look = new(toSurface, default, null, tone, 0);
            }
            regions.Compare(ref visual.LastLook, look);
            if (visual is Stage stage)
                stage.FindChanges(regions, toSurface, tone.A);
        }
    }

    /// <param name="part">
    /// Leaves out visuals that have no pixels in this part. Needs a call of <see cref="FindChanges"/> before.
    /// </param>
    public void Draw(DrawingTools tools, in Matrix3x2 toSurface, float topOpacity = 1, SKRectI? part = null)
    {
        ComputeOpacities(topOpacity);
        var canvas = tools.Canvas;
        var bottom = canvas.Save();
        var clip = 0;
        for (var i = 0; i < _count; i++)
        {
            ref readonly var entry = ref _entries[(int)(_sortKeys[i] & (MaxEntries - 1))];
            var visual = entry.Visual;
            var opacity = _opacities[entry.Group];
            if (opacity <= 0 || visual.Tint.A <= 0 || part is { } only && !visual.LastLook.Overlaps(only))
                continue;
            if (entry.Clip != clip)
            {
                canvas.RestoreToCount(bottom);
                canvas.Save();
                clip = entry.Clip;
                ApplyClip(clip, tools, toSurface);
            }
            try
            {
                var pen = new Pen(tools, visual.Node, toSurface, visual.Tint * new Color(1, 1, 1, opacity));
                if (!pen.IsScaledToZero)
                    visual.DrawWith(pen);
                if (tools.Rasters.GetAndClearHasStretched())
                    // Draws it again in the next frame, because a cached image was only stretched.
                    visual.Node.LookVersion++;
            }
            catch (Exception problem)
            {
                // Logs each visual only once, not sixty times a second. The canvas is restored, because the visual may
                // have left it in any state.
                if (_failedVisuals.Add(visual))
                    visual.World.Log.Error(problem, visual);
                canvas.RestoreToCount(bottom);
                canvas.Save();
                clip = 0;
            }
        }
        canvas.RestoreToCount(bottom);
    }

    private void ComputeOpacities(float topOpacity)
    {
        if (_opacities.Length < _groups.Count)
            _opacities = new float[_groups.Count * 2];
        _opacities[0] = topOpacity;
        for (var i = 1; i < _groups.Count; i++)
            _opacities[i] = _opacities[_groups[i].Above] * Math.Clamp(_groups[i].Group!.Opacity, 0, 1);
    }

    private void ApplyClip(int index, DrawingTools tools, in Matrix3x2 toSurface)
    {
        if (index == 0)
            return;
        var (clip, above) = _clips[index];
        ApplyClip(above, tools, toSurface);
        new Pen(tools, clip!.Node, toSurface, Color.White).ClipTo(clip.Box.Rect, clip.Radius);
    }

    /// <summary>
    /// Returns the next visual, from front to back, that a touch at a point of the world reaches, or null. Clips and
    /// groups can keep the touch out. Start with <paramref name="next"/> at <see cref="Count"/>.
    /// </summary>
    public Visual? FindNextTouched(Vector2 world, ref int next)
    {
        while (--next >= 0)
        {
            ref readonly var entry = ref _entries[(int)(_sortKeys[next] & (MaxEntries - 1))];
            if (
                entry.Visual.TakesTouches
                && LetsTouchesThrough(entry.Group)
                && entry.Visual.Covers(world)
                && IsInsideClip(entry.Clip, world)
            )
                return entry.Visual;
        }
        return null;
    }

    private bool LetsTouchesThrough(int group)
    {
        for (; group > 0; group = _groups[group].Above)
            if (!_groups[group].Group!.IsVisibleAndTakesTouches)
                return false;
        return true;
    }

    private bool IsInsideClip(int clip, Vector2 world)
    {
        for (; clip > 0; clip = _clips[clip].Above)
            if (!_clips[clip].Clip!.Contains(world))
                return false;
        return true;
    }
}
