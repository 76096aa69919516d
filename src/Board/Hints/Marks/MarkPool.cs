using KivoChess.Engine;

namespace KivoChess.Board;

/// <summary>
/// A pool for one kind of symbols on the board. All visible symbols are hidden together, and can then be shown again.
/// </summary>
public sealed class MarkPool<T>
    where T : Component
{
    private readonly List<T> _marks = [];
    private readonly T _template;
    private readonly Node _parent;
    private int _shownCount;

    public MarkPool(T template, Node parent, int count)
    {
        _template = template;
        _parent = parent;
        while (_marks.Count < count)
            Make();
    }

    /// <summary>Shows one more symbol and returns it.</summary>
    public T Next()
    {
        if (_shownCount == _marks.Count)
            Make();
        var mark = _marks[_shownCount++];
        mark.Node.Active = true;
        return mark;
    }

    public void Clear()
    {
        while (_shownCount > 0)
            _marks[--_shownCount].Node.Active = false;
    }

    private void Make()
    {
        var mark = _template.Copy(_parent);
        mark.Node.Active = false;
        _marks.Add(mark);
    }
}
