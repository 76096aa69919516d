using System.Numerics;
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// A list of any length that has only the rows in view, and uses each again as soon as it has left. It sits beside the
/// scroll area that moves it. Rows lie in the area's content from its beginning on; across they are as their template says.
/// </summary>
[PackSafe]
public partial class RowList : Component, ISizeHook, ILateHook
{
    private sealed class LiveRow(Component row, Component template)
    {
        public readonly Component Row = row, Template = template;
        public int Index;
    }

    /// <summary>So far beside the list waits a row that will be used again. Switching it off each time would cost more than a frame has.</summary>
    private const float Aside = 100_000;

    /// <summary>Templates come from downloads too, and must not make the list have all its rows at once.</summary>
    private const float ShortestRow = 1, MostAhead = 1000;

    private readonly List<LiveRow> _live = new(32), _spare = new(32);
    private readonly RowPlaces _places = new();
    private IRowSource? _source;
    private ScrollArea? _area;
    private float _shownAt = float.NaN;
    private Vector2 _measuredFor;

    /// <summary>The way the list goes.</summary>
    [Authored] public Axis Axis { get; set; } = Axis.Vertical;

    /// <summary>Room before the first row, between two rows, and after the last.</summary>
    [Authored] public float Before { get; set; }
    [Authored] public float Gap { get; set; }
    [Authored] public float After { get; set; }

    /// <summary>So far beyond both ends of the view there are rows already.</summary>
    [Authored] public float Ahead { get; set; } = 40;

    /// <summary>Comes to rest only where a row begins.</summary>
    [Authored] public bool Snaps { get; set; }

    public ScrollArea Area => _area ??= Node.Get<ScrollArea>() ?? throw new InvalidOperationException($"{this} needs a ScrollArea beside it");

    public int Count => _places.Count;

    /// <summary>The rows that there are at the moment, each with its index, in no order.</summary>
    public IEnumerable<(int Index, Component Row)> Shown => _live.Select(one => (one.Index, one.Row));

    /// <summary>Shows other rows, from the beginning, or from where the list stands.</summary>
    public void Show(IRowSource source, bool keepPlace = false)
    {
        _source = source;
        if (!keepPlace) Area.Scrolled = default;
        Refresh();
    }

    /// <summary>Reads everything anew: what the rows show, how many there are, and how long each is. The list stays where it is.</summary>
    public void Refresh()
    {
        _move?.Stop();
        _measuredFor = Box.Size;
        _places.Measure(_source, LengthOf, Before, Math.Max(Gap, 0), After);
        Area.Content!.SetSize(Axis, _places.Total);
        for (var i = _live.Count - 1; i >= 0; i--)
            if (_live[i] is var one && (one.Index >= Count || one.Template != _source!.TemplateOf(one.Index))) PutAside(i);
        foreach (var one in _live) _source!.Fill(one.Row, one.Index);
        Update();       // should the list be shorter now, its area finds back to the end when sizes are told
    }

    /// <summary>The row of this index, if it is in view.</summary>
    public Component? RowAt(int index)
    {
        foreach (var one in _live)
            if (one.Index == index) return one.Row;
        return null;
    }

    /// <summary>Destroys all rows, which come back new when something is shown again.</summary>
    public void Clear()
    {
        _source = null;
        _move?.Stop();
        _places.Measure(null, LengthOf, Before, 0, After);
        foreach (var one in _live.Concat(_spare)) one.Row.Node.Destroy();
        _live.Clear();
        _spare.Clear();
        Area.Content!.SetSize(Axis, _places.Total);
    }

    protected override void OnCreated() => Area.Changed += OnMoved;

    /// <summary>
    /// With its size the area may find another place before the list has heard of it. Rows as long as the view have another length by then, and
    /// the old one would put the wrong rows aside.
    /// </summary>
    private void OnMoved()
    {
        if (_measuredFor == Box.Size || _move is { Active: true }) Update();
    }

    /// <summary>Rows may be as long as the view: pages, for instance.</summary>
    void ISizeHook.OnSizeChanged()
    {
        if (_source is null) return;
        if (_move is { Active: true }) Update();
        else Refresh();
    }

    /// <summary>Rows that nobody needed since the list came to rest need not take part any longer.</summary>
    void ILateHook.OnLate()
    {
        if (Snaps) Snap();
        if (_shownAt != Scrolled || _move is { Active: true })
        {
            _shownAt = Scrolled;
            return;
        }
        foreach (var one in _spare) one.Row.Node.Active = false;
    }

    private float Scrolled => Area.Scrolled.Get(Axis);
    private float ViewLength => ((Area.Content!.Parent as Box) ?? Box).Size.Get(Axis);
    private float LengthOf(int index) => Math.Max(_source!.LengthOf(index) ?? _source.TemplateOf(index).Box.Size.Get(Axis), ShortestRow);

    private void Update()
    {
        if (_source is null) return;
        var room = ViewLength;
        if (Count == 0 || room <= 0)
        {
            for (var i = _live.Count - 1; i >= 0; i--) PutAside(i);
            return;
        }
        var (from, ahead) = (Scrolled, Math.Clamp(Ahead, 0, MostAhead) + _places.MostShifted);
        var (first, last) = (_places.At(from - ahead), _places.At(from + room + ahead));
        for (var i = _live.Count - 1; i >= 0; i--)
            if (!IsWanted(_live[i].Index)) PutAside(i);
        for (var index = first; index <= last; index++) Provide(index);
        if (_places.Moving >= 0) Provide(_places.Moving);
        foreach (var one in _live) Place(one);

        bool IsWanted(int index) => (index >= first && index <= last) || index == _places.Moving;
    }

    private void Provide(int index)
    {
        if (RowAt(index) is not null) return;
        var template = _source!.TemplateOf(index);
        var found = _spare.Count - 1;
        while (found >= 0 && _spare[found].Template != template) found--;
        LiveRow one;
        if (found >= 0)
        {
            one = _spare[found];
            _spare.RemoveAt(found);
        }
        else one = new(template.Copy(Area.Content), template);
        one.Index = index;
        _live.Add(one);
        one.Row.Node.Active = true;
        _source.Fill(one.Row, index);
    }

    private void Place(LiveRow one)
    {
        var (start, length) = (_places.Start(one.Index), _places.Length(one.Index));
        one.Row.Box.Place(Axis == Axis.Vertical ? Edge.Top : Edge.Left, start, length);
    }

    private void PutAside(int i)
    {
        var one = _live[i];
        _live.RemoveAt(i);
        _spare.Add(one);
        _source?.Release(one.Row);
        one.Row.Box.Place(Axis == Axis.Vertical ? Edge.Top : Edge.Left, -Aside, one.Row.Box.Size.Get(Axis));
    }
}
