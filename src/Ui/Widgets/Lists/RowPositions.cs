namespace KivoChess.Ui;

/// <summary>Start and length of each row in a list, also while one row moves to another position.</summary>
internal sealed class RowPositions
{
    private float[] _starts = [0];
    private float _gap;
    private float _moveProgress;
    private int _from = -1;
    private int _to = -1;

    public int Count { get; private set; }

    /// <summary>Length of the list, including the space at both ends.</summary>
    public float Total { get; private set; }

    /// <summary>Index of the moving row, or -1.</summary>
    public int MovingRow => _from;

    /// <summary>Maximum distance by which the other rows are moved while they make room.</summary>
    public float MaxShift => _from < 0 ? 0 : Length(_from) + _gap;

    public void Measure(IRowSource? source, Func<int, float> length, float before, float gap, float after)
    {
        Count = source?.Count ?? 0;
        _gap = gap;
        _from = -1;
        _to = -1;
        if (_starts.Length <= Count)
            _starts = new float[Math.Max(Count + 1, _starts.Length * 2)];
        var at = _starts[0] = before;
        for (var i = 0; i < Count; i++)
            _starts[i + 1] = at += length(i) + gap;
        Total = Math.Max(Count > 0 ? at - gap + after : before + after, 0);
    }

    public void Move(int from, int to, float progress)
    {
        _from = from;
        _to = to;
        _moveProgress = progress;
    }

    public float Length(int index) => _starts[index + 1] - _starts[index] - _gap;

    public float Start(int index)
    {
        var start = _starts[index];
        if (_from < 0)
            return start;
        if (index == _from)
            return start + (MovingRowTarget - start) * _moveProgress;
        if (index >= _to && index < _from)
            return start + MaxShift * _moveProgress;
        return index > _from && index <= _to ? start - MaxShift * _moveProgress : start;
    }

    /// <summary>Returns the last row that starts at or before a position. Ignores a moving row.</summary>
    public int IndexAt(float place)
    {
        var (low, high) = (0, Count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (_starts[middle] <= place)
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }

    private float MovingRowTarget => _to < _from ? _starts[_to] : _starts[_to + 1] - _gap - Length(_from);
}
