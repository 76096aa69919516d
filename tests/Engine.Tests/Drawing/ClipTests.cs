namespace KivoChess.Engine.Tests.Drawing;

public sealed class ClipTests : IDisposable
{
    private static readonly Color _red = Color.Parse("FF0000");
    private static readonly Color _green = Color.Parse("00FF00");
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_clip_limits_everything_below_it_and_nothing_else()
    {
        var page = _sheet.Box(20, 20, 60, 60);
        page.Add<Clip>().Radius = 20;
        page.Add<Image>().Color = _green;
        var row = _sheet.Box(10, -50, 200, 200, page);
        row.Add<Clip>();
        _sheet.Fill(_red, -50, 0, 200, 200, row).Order = new(DrawLayer.UI, 9);
        _sheet.Fill(_green, 90, 90, 10, 10);
        _sheet.Draw();
        Assert.Equal(_red, _sheet[50, 50]);
        // A clip does not affect the image on its own node, so the page keeps its square corner.
        Assert.Equal(_green, _sheet[21, 21]);
        Assert.Equal(_green, _sheet[25, 50]); // the row is not visible here, because its clip starts at 30
        Assert.Equal(Color.Black, _sheet[85, 50]);
        Assert.Equal(_green, _sheet[95, 95]);
    }
}
