/*
 * Checks that the component returns the colour of the visual on its own node, and a clear colour
 * instead of an error when the node has no visual.
 */
using KivoChess.Engine;
using KivoChess.Ui;

namespace KivoChess.Spares.Tests;

public sealed class ColorProviderGraphicTests : IDisposable
{
    private readonly TestRun _run = WindowsRun.Start("templates/spares/catalogue");

    public void Dispose() => _run.Dispose();

    [Fact]
    public void A_component_can_read_the_colour_of_a_visual()
    {
        var picture = new Box("Picture").Add<Image>();
        picture.Color = Color.Black;
        Assert.Equal(
            (Color.Black, Color.Clear),
            (picture.Node.Add<ColorProviderGraphic>().GetColor, new Box("Empty").Add<ColorProviderGraphic>().GetColor)
        );
    }
}
