using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.DailyChallenge;

/// <summary>What a row shows, and what the <see cref="IRowSource"/> of its list is asked about it.</summary>
public abstract class DailyChallengeAbstractRowData
{
    /// <summary>The items, side by side.</summary>
    public object[] Data { get; init; } = [];

    /// <summary>The row's length along the list.</summary>
    public abstract float GetCellSize();

    /// <summary>Tells the rows of a list apart that look different.</summary>
    public abstract int GetTemplateId();
}

/// <summary>Shows one item of a row.</summary>
public abstract class DailyChallengeAbstractScrollRowElement : Component
{
    [Authored] public SizeHint LayoutElement { get; private set; } = null!;

    /// <summary>Once, before the first item.</summary>
    public virtual void Init() { }

    public abstract void SetData(object item);
}

/// <summary>A list's row with several items side by side, each in a square of the same size. It is used again for other items, and so are its elements.</summary>
public sealed class DailyChallengeScrollRow : Component
{
    [Authored] private DailyChallengeAbstractScrollRowElement _elementTemplate = null!;
    [Authored] private Stack _layoutGroup = null!;
    [Authored] private SizeHint _layoutElement = null!;
    [Authored] private DeviceSpecificFloat _itemSize = null!;
    [Authored] private DeviceSpecificLayoutGroupSettings _layoutGroupSettings = null!;

    private readonly List<DailyChallengeAbstractScrollRowElement> _elements = [];
    private DailyChallengeAbstractRowData? _data;

    public void SetData(DailyChallengeAbstractRowData data)
    {
        _data = data;
        _layoutElement.MinHeight = _layoutElement.PreferredHeight = _itemSize.Value;
        _layoutGroup.Gap = _layoutGroupSettings.Value.Spacing;
        RefreshCellView();
    }

    /// <summary>The items have changed.</summary>
    public void RefreshCellView()
    {
        var items = _data?.Data ?? [];
        for (var i = 0; i < items.Length; i++)
        {
            if (i == _elements.Count) AddElement();
            var (element, hint) = (_elements[i], _elements[i].LayoutElement);
            hint.MinWidth = hint.MinHeight = hint.PreferredWidth = hint.PreferredHeight = _itemSize.Value;
            element.SetData(items[i]);
            element.Node.Active = true;
        }
        for (var i = items.Length; i < _elements.Count; i++) _elements[i].Node.Active = false;
    }

    /// <summary>The row went out of view.</summary>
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
