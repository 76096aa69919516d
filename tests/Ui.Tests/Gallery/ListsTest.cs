/*
 * Starts a gallery run, opens the lists window in it and looks up the parts that derived tests
 * use. The field initializer of Run comes before the constructor body, so the run exists when the
 * window is opened.
 */
using KivoChess.Engine;

namespace KivoChess.Ui.Tests.Gallery;

/// <summary>Base class of tests with an open <see cref="ListsWindow"/>.</summary>
public abstract class ListsTest : IDisposable
{
    private protected const string RowsPath = "Safe/Rows";
    private protected const string PagesPath = "Column/Pages";

    private protected readonly TestRun Run = GalleryRun.Start();
    private protected readonly ListsWindow Lists;
    private protected readonly RowList Rows;

    protected ListsTest()
    {
        Run.World.First<WindowsManager>()!.Open<ListsWindow>();
        Run.Seconds(0.5);
        Lists = Run.Find<ListsWindow>("Lists");
        Rows = Run.Find<RowList>(RowsPath);
    }

    public void Dispose()
    {
        Run.Dispose();
        GC.SuppressFinalize(this);
    }
}
