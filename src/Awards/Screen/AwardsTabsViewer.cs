using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Awards;

/// <summary>
/// Shows the tabs side by side. The player changes between them by swiping or with the control above.
/// </summary>
public sealed class AwardsTabsViewer : AwardsTabsViewerBase
{
    [Authored]
    private PageStrip _pagesViewer = null!;

    public override void Initialize(AwardsManager manager)
    {
        base.Initialize(manager);
        _pagesViewer.Enabled = manager.Settings.EnabledSwipes;
        _pagesViewer.PageTurned += (page, _) =>
        {
            OnPageTurned(page);
            SheetHeightOf(page)?.MoveToTop();
        };
        _pagesViewer.PageRequested += by => Activate(_pagesViewer.Current + by);
        _pagesViewer.DragStarted += () =>
        {
            Activate(_pagesViewer.Current - 1);
            Activate(_pagesViewer.Current + 1);
        };
    }

    public override void Select(int index)
    {
        Tabs[index].OnShow();
        _pagesViewer.GoTo(index);
        SheetHeightOf(index)?.MoveToTop();
    }

    protected override void LayOut(int index) => _pagesViewer.Show([.. Tabs.Select(tab => tab.Box)], index);

    protected override void ShowWithoutAnimation(int index) => SheetHeightOf(index)?.MoveToTop(isAnimated: false);

    /// <summary>
    /// Returns the component that adapts the sheet to a tab, or null on phones, where the screen is a page.
    /// </summary>
    private SheetHeight? SheetHeightOf(int index) => Tabs[index].Node.GetBelow<SheetHeight>();
}
