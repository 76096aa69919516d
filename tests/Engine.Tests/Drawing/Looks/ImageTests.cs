/*
 * Checks, by pixels at x 10 and x 90, that an image's backing covers a red strip that lies only
 * under the left half.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class ImageTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_translucent_picture_with_a_backing_hides_what_is_behind_it()
    {
        _sheet.Fill(Color.Parse("FF0000"), width: 50);
        var image = _sheet.Fill(Color.White.WithAlpha(0.5f));
        image.Picture = Picture.FromPixels(1, 1, [0, 0, 255, 255]);
        image.Backing = Color.White;
        _sheet.Draw();
        // Half blue over white gives 8080FF; red showing through would spoil the left pixel.
        Assert.Equal(Color.Parse("8080FF"), _sheet[10, 50]);
        Assert.Equal(Color.Parse("8080FF"), _sheet[90, 50]);
    }
}
