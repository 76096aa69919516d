/*
 * Builds a box with a minimum width of 50 and a preferred width of 120 and checks which of them
 * becomes its width; the height stays 0, because only the width is fitted.
 */
using System.Numerics;

namespace KivoChess.Engine.Tests.Layout;

public sealed class FitTests : LayoutTest
{
    [Theory]
    [InlineData(false, 120)]
    [InlineData(true, 50)]
    public void A_fitted_box_gets_its_preferred_or_its_smallest_width(bool narrow, float width)
    {
        var popup = new Box("popup", Page);
        var hint = popup.Add<SizeHint>();
        hint.MinWidth = 50;
        hint.PreferredWidth = 120;
        hint.PreferredHeight = 30;
        var fit = popup.Add<Fit>();
        fit.Width = true;
        fit.UsesMinWidth = narrow;
        popup.LayOutNow();
        Assert.Equal(new Vector2(width, 0), popup.Size);
    }
}
