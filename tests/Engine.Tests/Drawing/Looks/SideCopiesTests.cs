namespace KivoChess.Engine.Tests.Drawing;

public sealed class SideCopiesTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    /// <summary>With edges of their own, the copies would leave a gap or overlap by one pixel at some sizes.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(1 / 3f)]
    public void Copies_beside_a_translucent_picture_have_no_visible_edges(float part)
    {
        var box = _sheet.Box(40, 40, 20, 20);
        box.Add<Image>().Picture = Picture.FromPixels(1, 1, [255, 255, 255, 128]);
        var copies = box.Add<SideCopies>();
        copies.Part = part;
        copies.Reach = 80;
        for (var size = 10f; size < 24; size += 0.23f)
        {
            box.ExtraSize = new(size, 20);
            _sheet.Draw();
            _sheet.Draw(); // at first, an image of another size is stretched
            var color = _sheet[50, 50];
            Assert.NotEqual(Color.Black, color);
            Assert.All(Enumerable.Range(0, 100), x => Assert.Equal(color, _sheet[x, 50]));
        }
    }
}
