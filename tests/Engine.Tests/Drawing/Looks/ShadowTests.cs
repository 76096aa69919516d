/*
 * Draws a blurred red shadow, added after its white card, and reads pixels on the card, just
 * beside it and far away.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class ShadowTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Fact]
    public void A_shadow_is_drawn_below_its_image_whatever_their_order_in_the_template()
    {
        var card = _sheet.Fill(Color.White, 20, 20, 60, 60);
        var shadow = card.Node.Add<Shadow>();
        shadow.Color = Color.Parse("FF0000");
        shadow.Blur = 10;
        _sheet.Draw();
        Assert.Equal(Color.White, _sheet[50, 50]);
        Assert.Equal(Color.White, _sheet[20, 20]);
        // Two units outside the card's edge, the blurred red has already partly faded into black.
        Assert.InRange(_sheet[18, 50].R, 0.2f, 0.5f);
        Assert.Equal(Color.Black, _sheet[2, 50]);
    }
}
