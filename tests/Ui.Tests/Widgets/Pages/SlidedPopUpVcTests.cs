/*
 * Tests a popup with pages that slide sideways, opened once from the gallery's banner and
 * otherwise directly through the window manager. The first test follows the steps the popup
 * reports and the offset of its row, and the second compares the page nodes between two openings.
 * Steps count pages from 1, while the row's offset is 0 at the first page.
 */
using KivoChess.Engine;
using KivoChess.Ui.Tests.Gallery;

namespace KivoChess.Ui.Tests.Widgets;

public sealed class SlidedPopUpVcTests : IDisposable
{
    private readonly TestRun _run = GalleryRun.Start();
    private readonly WindowsManager _manager;

    public SlidedPopUpVcTests()
    {
        _run.Seconds(0.5);
        _manager = _run.World.First<WindowsManager>()!;
    }

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Pages_turn_by_button_drag_and_back_key_and_always_stop_at_a_whole_page()
    {
        _run.Tap("Banner/Button");
        var popup = _run.Find<SamplePages>("Pages");
        var row = _run.Find<Box>("Card/Pages/Row");
        _run.Tap("Card/Button");
        _run.Seconds(0.5);
        // One page is 327 units wide, so this is the second page.
        Assert.Equal(-327, row.Offset.X);
        _run.Drag("Card/Pages", new System.Numerics.Vector2(-80, 0));
        _run.Seconds(0.1);
        _run.Back(); // while the page is still moving
        _run.Seconds(0.5);
        // The back key reverses the turn to page 3 halfway, and the row must still come to rest
        // exactly on page 2.
        Assert.Equal(-327, row.Offset.X);
        _run.Drag("Card/Pages", new System.Numerics.Vector2(80, 0));
        _run.Seconds(0.5);
        _run.Drag("Card/Pages", new System.Numerics.Vector2(80, 0)); // there is no page before the first one
        _run.Back();
        _run.Seconds(0.7);
        Assert.Equal(0, row.Offset.X);
        // Neither the drag nor the back key on the first page adds a step.
        Assert.Equal(["1 to 2", "2 to 3", "3 to 2", "2 to 1"], popup.Steps);

        _run.Tap("Card/Button");
        _run.Tap("Card/Button");
        // The second tap reaches the last page, where the button shows Ok, and the next tap closes
        // the popup.
        Assert.True(_run.Find<Node>("Card/Button/Face/Ok").Active);
        _run.Tap("Card/Button");
        _run.Seconds(0.5);
        Assert.IsType<GalleryWindow>(_manager.GetTop());
    }

    [Fact]
    public void Reused_pages_get_the_new_order_and_others_are_destroyed()
    {
        var page = new Asset<Node>(_run.World.Assets.Load<Node>("gallery/sample-page"));
        Show(1, 2, 3);
        var first = Pages();
        Show(3, 4, 1);
        // Page 3 moves from the last place to the first and page 1 the other way, both with their
        // old nodes. Page 2 is not in the new order and is destroyed.
        Assert.Equal([first[2], first[0]], [Pages()[0], Pages()[2]]);
        Assert.False(first[1].Alive);
        // Three pages leave two active dots with this name.
        Assert.Equal(2, _run.Find<Node>("Card/Dots").Children.Count(dot => dot.Active && dot.Name == "Dot"));
        Show(4);
        // A single page needs no dots.
        Assert.False(_run.Find<Node>("Card/Dots").Active);

        Node[] Pages() => [.. _run.Find<Node>("Card/Pages/Row").Children];
        // Opens the popup with these pages and closes it again. The nodes can be examined
        // afterwards because the closed popup keeps them.
        void Show(params int[] ids)
        {
            _manager.Open<SamplePages, PagesSettings>(
                new()
                {
                    Pages = new()
                    {
                        Pages = [.. ids.Select(id => new SlidedPages.TutorialPage { Id = id, Page = page })],
                    },
                },
                isPopup: true
            );
            _run.Seconds(0.5);
            _manager.Back();
            _run.Seconds(0.5);
        }
    }
}
