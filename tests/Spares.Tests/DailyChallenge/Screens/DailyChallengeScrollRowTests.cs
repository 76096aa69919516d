/*
 * Shows nine shelves of letters in a list that reuses its rows, and checks that a row has just the
 * letters of its current shelf after changes and jumps. Shelves is the source of the list: it
 * names the template and length of a row, fills it with SetData and calls WillRecycle when the
 * list gives it back. Each ShelfItem keeps the item it was given, so that the test can read the
 * text of a row from its elements.
 */
using KivoChess.DailyChallenge;
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class DailyChallengeScrollRowTests
{
    [Fact]
    public void A_reused_row_shows_only_its_new_items()
    {
        using var run = TestRun.Start(static _ => { });
        // Nine shelves of length 50 need 450, more than the 300 by 100 given here, so rows have to
        // be reused.
        var list = run
            .World.Assets.Load<RowList>("spares/shelves")
            .Copy(new Box("Screen", run.World.Root) { ExtraSize = new(300, 100) });
        var shelves = new Shelves(
            list.Node.Find("Shelf")!.Get<DailyChallengeScrollRow>()!,
            "abc",
            "de",
            "f",
            "ghi",
            "jk",
            "l",
            "mno",
            "pq",
            "r"
        );
        list.Show(shelves);
        run.Frames(1);
        Assert.Equal([0, 50, 100], Items(list.RowAt(0)!).Select(static item => item.Box.Position.X));
        // The data is changed in place, which the list can't notice. Refresh has to fill the row
        // again, turning "abc" into "abC".
        shelves.Rows[0].Data[2] = 'C';
        list.Refresh();
        Assert.Equal("abC", Text(list.RowAt(0)!));

        // The jumps lead from the end to the start and the middle, so rows change between shelves
        // of one, two and three letters. A letter left over from a longer shelf would show up in
        // the text.
        foreach (var row in (int[])[8, 0, 4, 8, 0])
        {
            list.ScrollTo(row);
            run.Frames(1);
            // Each active row is compared with the shelf of its own index, so the check does not
            // depend on how many rows fit.
            Assert.All(list.ActiveRows, shown =>
                Assert.Equal(string.Concat(shelves.Rows[shown.Index].Data), Text(shown.Row))
            );
        }

        // Elements that are switched off do not count, so a row may keep spare ones from a longer
        // shelf.
        static IEnumerable<ShelfItem> Items(Component row) =>
            row.Node.AllBelow<ShelfItem>().Where(static item => item.On);
        static string Text(Component row) => string.Concat(Items(row).Select(static item => item.Item));
    }

    private sealed class Shelves(Component template, params string[] items) : IRowSource
    {
        /// <summary>
        /// Each text is spread into its letters, so "abc" becomes a shelf with three items.
        /// </summary>
        public Shelf[] Rows { get; } = [.. items.Select(static row => new Shelf { Data = [.. row] })];
        public int Count => Rows.Length;

        public Component TemplateOf(int index) => template;

        public float? LengthOf(int index) => Rows[index].GetCellSize();

        public void Fill(Component row, int index) => ((DailyChallengeScrollRow)row).SetData(Rows[index]);

        public void Release(Component row) => ((DailyChallengeScrollRow)row).WillRecycle();
    }

    private sealed class Shelf : DailyChallengeAbstractRowData
    {
        public override float GetCellSize() => 50;

        public override int GetTemplateId() => 1;
    }
}

public sealed class ShelfItem : DailyChallengeAbstractScrollRowElement
{
    public object? Item { get; private set; }

    public override void SetData(object item) => Item = item;
}
