namespace KivoChess.Engine.Tests.Layout;

public sealed class LayoutRunnerTests : IDisposable
{
    private readonly World _world = new(new());

    public void Dispose() => _world.Dispose();

    [Fact]
    public void The_layout_allocates_nothing()
    {
        var view = new Box("view") { ExtraSize = new(300, 600) };
        var rows = new Box("rows", view) { Anchors = new(new(0, 1), new(1, 1)), Pivot = new(0.5f, 1) };
        rows.Add<Stack>().SpreadWidth = true;
        rows.Add<Fit>().Height = true;
        for (var i = 0; i < 50; i++)
        {
            var row = new Box($"{i}", rows);
            row.Add<Stack>().Axis = Axis.Right;
            _ = new Box("icon", row) { ExtraSize = new(30, 30) };
            new Box("text", row).Add<SizeHint>().PreferredHeight = 20;
        }
        var area = view.Add<ScrollArea>();
        area.Content = rows;
        area.Vertical = true;
        var hint = rows.GetBelow<SizeHint>()!;

        Frames();
        Assert.Equal(0, Allocations.Of(Frames));

        void Frames()
        {
            for (var i = 0; i < 50; i++)
            {
                if (i % 2 == 0)
                    hint.PreferredHeight = 20 + i;
                if (i % 5 == 0)
                    area.Position = new(0, i / 50f);
                _world.Frame();
            }
        }
    }
}
