using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>Data of one row in a list: its items, its size, and the number of its template.</summary>
public abstract class DailyChallengeAbstractRowData
{
    /// <summary>Items of the row, which are shown side by side.</summary>
    public object[] Data { get; init; } = [];

    /// <summary>Returns the size of the row in the direction of scrolling.</summary>
    public abstract float GetCellSize();

    /// <summary>Returns a number for the row's look. Rows with the same number can share a template.</summary>
    public abstract int GetTemplateId();
}

/// <summary>Shows one item of a row.</summary>
public abstract class DailyChallengeAbstractScrollRowElement : Component
{
    [Authored]
    public SizeHint LayoutElement { get; private set; } = null!;

    /// <summary>Called once, before the first item.</summary>
    public virtual void Init() { }

    public abstract void SetData(object item);
}

/// <summary>
/// A row with several items side by side, all squares of the same size. The row and its elements are reused for other
/// items.
/// </summary>
public sealed class DailyChallengeScrollRow : Component
{
    [Authored]
    private DailyChallengeAbstractScrollRowElement _elementTemplate = null!;

    [Authored]
    private Stack _layoutGroup = null!;

    [Authored]
    private SizeHint _layoutElement = null!;

    [Authored]
    private DeviceSpecificFloat _itemSize = null!;

    [Authored]
    private DeviceSpecificLayoutGroupSettings _layoutGroupSettings = null!;

    private readonly List<DailyChallengeAbstractScrollRowElement> _elements = [];
    private DailyChallengeAbstractRowData? _data;

    public void SetData(DailyChallengeAbstractRowData data)
    {
        _data = data;
        _layoutElement.MinHeight = _layoutElement.PreferredHeight = _itemSize.Value;
        _layoutGroup.Gap = _layoutGroupSettings.Value.Spacing;
        RefreshCellView();
    }

    /// <summary>Shows the items again after they have changed.</summary>
    public void RefreshCellView()
    {
        var items = _data?.Data ?? [];
        for (var i = 0; i < items.Length; i++)
        {
            if (i == _elements.Count)
                AddElement();
            var (element, hint) = (_elements[i], _elements[i].LayoutElement);
            hint.MinWidth = hint.MinHeight = hint.PreferredWidth = hint.PreferredHeight = _itemSize.Value;
            element.SetData(items[i]);
            element.Node.Active = true;
        }
        for (var i = items.Length; i < _elements.Count; i++)
            _elements[i].Node.Active = false;
    }

    /// <summary>Called when the row has been scrolled out of view.</summary>
    public void WillRecycle()
    {
        _data = null;
        RefreshCellView();
    }

    private void AddElement()
    {
        var element = _elementTemplate.Copy(_layoutGroup.Node);
        element.Init();
        _elements.Add(element);
    }
}
