/*
 * Builds segments and separators from a setup and moves the highlight between them. Init has to
 * come first: without a setup Count is 0, so selecting, setting badges and theme changes have no
 * effect. Init and SelectControl both store _selectedIndex before they call ShowSeparators and
 * MoveSelection, which read it. While the component is active, a theme change refreshes the shared
 * colour setup and passes it to the items and separators.
 */
using KivoChess.Engine;

namespace KivoChess.Ui;

/// <summary>
/// Equal segments in a row, with a highlight that slides to the selected one, and optional badges. A click does not
/// select a segment, but calls the owner, which then calls <see cref="SelectControl"/>.
/// </summary>
public sealed class SegmentedControlsV2 : Component
{
    private const int MinSegmentsForSeparators = 3; // with two segments the only separator would always be hidden

    [Authored]
    private Node _root = null!;

    [Authored]
    private Image _separatorTemplate = null!;

    [Authored]
    private Box _separatorParent = null!;

    [Authored]
    private Box _itemParent = null!;

    [Authored]
    private Box _selection = null!;

    [Authored]
    private SegmentedControlsV2Item _itemTemplate = null!;

    [Authored]
    private float _changeSelectionDuration = 0.3f;

    [Authored]
    private SegmentedControlsColorSetup _colorSetup = new();

    // These lists only grow. Elements that are not needed are deactivated.
    private readonly List<SegmentedControlsV2Item> _items = [];
    /// <summary>
    /// Element i stands between segments i and i + 1.
    /// </summary>
    private readonly List<Image> _separators = [];
    /// <summary>
    /// Runs parallel to _separators by index. An entry is null until that separator has been faded.
    /// </summary>
    private readonly List<Tween?> _separatorFades = [];

    private SegmentedControlsSetupV2? _settings;
    private int _selectedIndex = -1;
    private float _selectionPosition; // index of the highlighted segment; a fraction while the highlight slides
    private Tween? _slide;

    private int Count => _settings?.Segments.Length ?? 0;

    public void Init(SegmentedControlsSetupV2 setup)
    {
        // Has to be stored first, because Count and AnchorsBetween read it.
        _settings = setup;
        _selectedIndex = setup.Selection;
        _colorSetup.Apply();
        EnsureCount(_items, Count, _itemTemplate, _itemParent);
        for (var i = 0; i < Count; i++)
        {
            // A copy for the lambda, because all passes of a for loop share i and each click would
            // otherwise report its final value.
            var index = i;
            _items[i].Box.Anchors = AnchorsBetween(i, i + 1);
            _items[i].Init(setup.Segments[i], i == setup.Selection, _colorSetup, () => Click(index));
        }
        EnsureCount(
            _separators,
            Count < MinSegmentsForSeparators ? 0 : Count - 1,
            _separatorTemplate,
            _separatorParent
        );
        // The second condition matters with two segments, where the list can be empty. With four
        // segments the separators stand at 0.25, 0.5 and 0.75 of the width.
        for (var i = 0; i + 1 < Count && i < _separators.Count; i++)
            _separators[i].Box.Anchors = AnchorsBetween(i + 1, i + 1);
        ShowSeparators(animated: false);
        MoveSelection(animated: false);
    }

    /// <summary>
    /// Sets the flag in the caller's setup object, so it also counts for anything else that uses
    /// the same object. Does nothing before Init.
    /// </summary>
    public void Subscribe() => _settings?.Subscribed = true;

    public void Unsubscribe() => _settings?.Subscribed = false;

    public void SelectControl(int index, bool animated)
    {
        if (index == _selectedIndex || index < 0 || index >= Count)
            return;
        // The old index can be out of range, because Init accepts the setup's selection unchecked.
        if (_selectedIndex >= 0 && _selectedIndex < Count)
            _items[_selectedIndex].SetSelection(false, animated ? _changeSelectionDuration : 0);
        _items[index].SetSelection(true, animated ? _changeSelectionDuration : 0);
        _selectedIndex = index;
        ShowSeparators(animated);
        MoveSelection(animated);
    }

    public void SetPanelState(bool isOn) => _root.Active = isOn;

    /// <param name="text">Null removes the badge.</param>
    public void SetControlBadge(int index, string? text)
    {
        // The badge is not written to the setup, whose items keep their own.
        if (index >= 0 && index < Count)
            _items[index].SetBadge(text, _colorSetup);
    }

    protected override void OnActivated()
    {
        ThemeManager.OnThemeChanged += UpdateColors;
        // Catches up on a theme change that happened while the component was inactive and not
        // listening.
        UpdateColors();
    }

    protected override void OnDeactivated() => ThemeManager.OnThemeChanged -= UpdateColors;

    private void UpdateColors()
    {
        if (_settings is null)
            return;
        _colorSetup.Apply();
        foreach (var item in _items)
            item.SetColors(_colorSetup);
        ShowSeparators(animated: false);
    }

    private void Click(int index)
    {
        if (_settings is { Subscribed: true })
            _settings.OnClick?.Invoke(index);
    }

    /// <summary>
    /// Converts segment positions to fractions of the parent's width: with four segments, 1 to 2
    /// becomes 0.25 to 0.5. Callers make sure that Count is not 0, since it is the divisor.
    /// </summary>
    private Anchors AnchorsBetween(float from, float to) => new(new(from / Count, 0), new(to / Count, 1));

    /// <summary>Hides the separators on both sides of the selected segment and shows the others.</summary>
    private void ShowSeparators(bool animated)
    {
        while (_separatorFades.Count < _separators.Count)
            _separatorFades.Add(null);
        for (var i = 0; i < _separators.Count; i++)
        {
            // With segment 2 selected, separators 1 and 2 are hidden; with segment 0, only
            // separator 0.
            var alpha = i == _selectedIndex - 1 || i == _selectedIndex ? 0 : _colorSetup.SeparatorColor.A;
            // An earlier fade would otherwise keep changing the opacity set below.
            _separatorFades[i]?.Stop();
            if (animated)
                _separatorFades[i] = _separators[i].FadeTo(alpha, _changeSelectionDuration).Ease(Eases.InOutQuart);
            else
                _separators[i].Color = _colorSetup.SeparatorColor.WithAlpha(alpha);
        }
    }

    private void MoveSelection(bool animated)
    {
        _slide?.Stop();
        // Starts from the last placed position, so a slide interrupted at 1.4 continues from there
        // without a jump.
        if (animated)
            _slide = Tween
                .Value(_selectionPosition, _selectedIndex, _changeSelectionDuration, PlaceSelection)
                .Ease(Eases.InOutQuart)
                .EndWith(this);
        else
            PlaceSelection(_selectedIndex);
    }

    private void PlaceSelection(float place)
    {
        _selectionPosition = place;
        if (Count > 0)
            _selection.Anchors = AnchorsBetween(place, place + 1);
    }

    private static void EnsureCount<T>(List<T> parts, int count, T template, Box parent)
        where T : Component
    {
        while (parts.Count < count)
            parts.Add(template.Copy(parent));
        // Also covers surplus parts from a larger setup: with five parts and a count of 3, parts 3
        // and 4 are switched off and kept for reuse.
        for (var i = 0; i < parts.Count; i++)
            parts[i].Node.Active = i < count;
    }
}
