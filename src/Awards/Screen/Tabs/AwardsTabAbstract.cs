using KivoChess.Core;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>Sizes in a tab, in units. They depend on the device.</summary>
public readonly record struct AwardsTabLayout
{
    [Authored]
    public int CountInRow { get; init; }

    [Authored]
    public float RowHeight { get; init; }

    [Authored]
    public float PictureSize { get; init; }

    [Authored]
    public float Sides { get; init; }

    [Authored]
    public float HeaderSides { get; init; }

    /// <summary>Height of the message in a tab without awards, or 0 to fill the tab.</summary>
    [Authored]
    public float MessageHeight { get; init; }
}

/// <summary>
/// A tab with the awards of one type, in a list with a heading for each year. It reads the awards each time it is
/// shown, and keeps their pictures until it is hidden.
/// </summary>
public abstract class AwardsTabAbstract : Component, IRowSource
{
    private const float HeaderHeight = 26;
    private const float AfterHeader = 16;

    [Authored]
    private RowList _scroller = null!;

    [Authored]
    private AwardsTabHeaderRow _headerTemplate = null!;

    [Authored]
    private AwardsRowView _rowTemplate = null!;

    [Authored]
    private EmptyRowView _emptyTemplate = null!;

    [Authored]
    private RetryRowView _retryTemplate = null!;

    [Authored]
    private AwardsTabLayout _phone;

    [Authored]
    private AwardsTabLayout _tablet;

    /// <summary>Sizes for a tab in a panel of another screen, on a tablet in portrait orientation.</summary>
    [Authored]
    private AwardsTabLayout _innerPortrait;

    /// <summary>Sizes for a tab in a panel of another screen, on a tablet in landscape orientation.</summary>
    [Authored]
    private AwardsTabLayout _innerLandscape;

    /// <summary>Space between two rows.</summary>
    [Authored]
    private float _betweenRows = 24;

    /// <summary>Space after the last row of a year.</summary>
    [Authored]
    private float _afterYear = 24;

    private readonly List<TabRow> _items = [];
    private AwardPictureCache _pictures = null!;
    private bool _isShown;
    private bool _isInAnotherScreen;

    protected AwardsManager Manager { get; private set; } = null!;

    /// <summary>Height that the tab needs to show all awards without scrolling.</summary>
    public float ContentHeight => _scroller.Area.Content!.Size.Y;

    private AwardsTabLayout Layout =>
        _isInAnotherScreen
            ? ScreenUtils.IsLandscape
                ? _innerLandscape
                : _innerPortrait
            : ScreenUtils.IsTablet
                ? _tablet
                : _phone;

    int IRowSource.Count => _items.Count;

    /// <summary>Prepares the tab. Has to be called once before all other methods.</summary>
    /// <param name="isInAnotherScreen">Whether the tab is in a panel of another screen.</param>
    public void Init(AwardsManager manager, bool isInAnotherScreen)
    {
        Manager = manager;
        _isInAnotherScreen = isInAnotherScreen;
        _pictures = new(manager, OnPictureChanged);
    }

    public void OnShow()
    {
        if (_isShown)
            return;
        _isShown = true;
        Manager.OnCatalogUpdated += OnCatalogUpdated;
        FillItems();
        _scroller.Show(this);
    }

    public void OnHide()
    {
        if (!_isShown)
            return;
        _isShown = false;
        Manager.OnCatalogUpdated -= OnCatalogUpdated;
        _scroller.Clear();
        _pictures.ReleaseAll();
    }

    /// <summary>Reads the awards again and keeps the scroll position.</summary>
    public void Refresh()
    {
        if (!_isShown)
            return;
        FillItems();
        _scroller.Show(this, keepPlace: true);
    }

    Component IRowSource.TemplateOf(int index) =>
        _items[index] switch
        {
            HeaderRowData => _headerTemplate,
            AwardsRowData => _rowTemplate,
            EmptyRowData => _emptyTemplate,
            _ => _retryTemplate,
        };

    float? IRowSource.LengthOf(int index) => _items[index].Length;

    void IRowSource.Fill(Component row, int index)
    {
        switch (_items[index])
        {
            case HeaderRowData header:
                ((AwardsTabHeaderRow)row).SetText(header.Text, Layout.HeaderSides);
                break;
            case AwardsRowData awards:
                ((AwardsRowView)row).SetData(awards.Awards, Layout, _pictures);
                break;
            case RetryRowData:
                ((RetryRowView)row).SetupView(Manager);
                break;
        }
    }

    /// <summary>Returns whether the player has awards for this tab.</summary>
    protected abstract bool HasCollectedAwards();

    /// <summary>
    /// Returns whether the awards may be missing only because there was no connection. Called if the player has none.
    /// </summary>
    protected abstract bool ShouldOfferRetry();

    /// <summary>Returns the awards by year, the newest year first.</summary>
    protected abstract IEnumerable<(int Year, IEnumerable<AwardCellData> Awards)> CreateSections();

    private void FillItems()
    {
        _items.Clear();
        if (HasCollectedAwards())
            foreach (var (year, awards) in CreateSections())
                AddSection(Manager.GetYearLocalized($"{year}"), awards);
        _scroller.Area.Enabled = _items.Count > 0;
        if (_items.Count > 0)
            return;
        var height = Layout.MessageHeight > 0 ? Layout.MessageHeight : Box.Size.Y - _scroller.Before - _scroller.After;
        _items.Add(ShouldOfferRetry() ? new RetryRowData(height) : new EmptyRowData(height));
    }

    private void AddSection(string year, IEnumerable<AwardCellData> awards)
    {
        _items.Add(new HeaderRowData(year, HeaderHeight + AfterHeader));
        foreach (var row in awards.Chunk(Layout.CountInRow))
            _items.Add(new AwardsRowData(row, Layout.RowHeight + _betweenRows));
        _items[^1] = _items[^1] with { Length = Layout.RowHeight + _afterYear };
    }

    private void OnPictureChanged(uint awardId)
    {
        foreach (var (_, row) in _scroller.ActiveRows)
            if (row is AwardsRowView awards)
                awards.ShowPicture(awardId);
    }

    private void OnCatalogUpdated(bool success)
    {
        if (success)
            Refresh();
    }
}
