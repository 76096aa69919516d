/*
 * Builds a row of segments from a setup and marks one of them with a movable selection box. Init
 * replaces earlier segments, creates the separators between them and sizes the box. Nothing is
 * selected after that, so the owner calls SelectControl next, and again in answer to a click. The
 * lists of segments and separators are matched by index, which the fading and hiding of separators
 * rely on.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

public sealed class SegmentedControlsSetup
{
    /// <summary>Title and counter of each segment, from left to right. A counter of 0 is hidden.</summary>
    public List<(string Title, int Counter)> Segments { get; } = [];
    /// <summary>
    /// Looked up at the time of the click, so it may also be set or changed after Init.
    /// </summary>
    public Action<int>? OnClick { get; set; }
}

/// <summary>
/// A row of equal segments with counters. A click only calls the owner, who then has to change the selection.
/// </summary>
public sealed class SegmentedControls : Component
{
    [Authored]
    private Node _root = null!;

    [Authored]
    private SegmentedControlsItem _itemTemplate = null!;

    [Authored]
    private Image _separatorTemplate = null!;

    [Authored]
    private Box _parentItems = null!;

    [Authored]
    private Box _parentSeparators = null!;

    [Authored]
    private Box _selectionRT = null!;

    [Authored]
    private Stack _layoutGroup = null!;

    [Authored]
    private float _changeSelectionDuration = 0.3f;

    private readonly List<SegmentedControlsItem> _controls = [];
    private readonly List<Image> _separators = []; // each is placed after the segment with the same index
    private int _selectedIndex = -1;
    private Color _separatorOriginalColor;

    public void Init(SegmentedControlsSetup setup)
    {
        Clear();
        for (var i = 0; i < setup.Segments.Count; i++)
        {
            // The index is copied because the click handler would otherwise capture the loop
            // variable, which equals the segment count once the loop is over.
            var (index, (title, counter)) = (i, setup.Segments[i]);
            var control = _itemTemplate.Copy(_parentItems);
            control.Node.Active = true;
            control.Init(title, counter, _changeSelectionDuration, () => setup.OnClick?.Invoke(index));
            _controls.Add(control);
        }
        _separatorOriginalColor = _separatorTemplate.Color;
        // Starts at 1, since there is one separator fewer than segments, and none for a single
        // segment.
        for (var i = 1; i < _controls.Count; i++)
        {
            var separator = _separatorTemplate.Copy(_parentSeparators);
            separator.Node.Active = true;
            _separators.Add(separator);
        }
        // The layout has to be up to date before the width is read. With a width of 320, a
        // horizontal padding of 20 and 3 segments, the selection box becomes 100 wide.
        _parentItems.LayOutNow();
        if (_controls.Count > 0)
            _selectionRT.SetSize(Axis.Horizontal, (_parentItems.Size.X - _layoutGroup.Padding.Width) / _controls.Count);
    }

    public void SelectControl(int index, bool animated)
    {
        if (index == _selectedIndex || index < 0 || index >= _controls.Count)
            return;
        if (_selectedIndex >= 0)
            _controls[_selectedIndex].SetSelection(false, animated);
        // Separators on both sides of the selected segment are faded out and the others get their
        // alpha back. For index 2 of 4 segments, separators 1 and 2 vanish and 0 stays visible.
        for (var i = 0; i < _separators.Count; i++)
            FadeSeparator(_separators[i], i == index - 1 || i == index ? 0 : _separatorOriginalColor.A, animated);
        _selectedIndex = index;
        _controls[index].SetSelection(true, animated);
        var x = _controls[index].Box.Position.X;
        if (animated)
            _selectionRT.MoveXTo(x, _changeSelectionDuration).Ease(Eases.InOutQuart);
        else
            _selectionRT.Position = _selectionRT.Position with { X = x };
    }

    public void SetControlsPanelState(bool isOn) => _root.Active = isOn;

    /// <summary>Shows or hides one segment and its separator.</summary>
    public void SetControlsItemState(int index, bool isOn)
    {
        if (index < 0 || index >= _controls.Count)
            return;
        _controls[index].Node.Active = isOn;
        // Segment 2 controls separator 1, the one on its left. Segment 0 has none there, so it
        // uses separator 0, as segment 1 does.
        if (_separators.Count > 0)
            _separators[Math.Max(index - 1, 0)].Node.Active = isOn;
    }

    public void SetControlsItemCount(int index, int count)
    {
        if (index >= 0 && index < _controls.Count)
            _controls[index].SetCounter(count);
    }

    private void Clear()
    {
        foreach (var control in _controls)
            control.Node.Destroy();
        foreach (var separator in _separators)
            separator.Node.Destroy();
        _controls.Clear();
        _separators.Clear();
        // Without this reset, SelectControl would ignore the old index after a new Init, or look
        // up a segment that is gone.
        _selectedIndex = -1;
    }

    private void FadeSeparator(Image separator, float alpha, bool animated)
    {
        if (!separator.Node.ActiveInTree)
            return;
        if (animated)
            separator.FadeTo(alpha, _changeSelectionDuration).Ease(Eases.InOutQuart);
        else
            separator.Color = _separatorOriginalColor.WithAlpha(alpha);
    }
}
