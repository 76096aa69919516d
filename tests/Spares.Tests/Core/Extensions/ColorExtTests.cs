/*
 * Checks the helpers that write colours and sizes as label tags and change the parts of a colour.
 */
using KivoChess.Core;
using KivoChess.Engine;

namespace KivoChess.Spares.Tests;

public sealed class ColorExtTests : WorldTest
{
    [Fact]
    public void Colours_become_tags_for_labels()
    {
        Assert.Equal("#FF8000", new Color(1, 0.5f, 0).ToStringHexRGB());
        Assert.Equal("#80808000", new Color(0.5f, 0.5f, 0.5f, 0).ToStringHexRGBA());
        // Parts are limited to 0 to 1 first, so 2 becomes FF and -1 becomes 00; 0.5 is rounded up
        // to 80.
        Assert.Equal("<color=#FF800080>7</color>", 7.ToStringColorize(new Color(2, 0.5f, -1, 0.5f)));
        Assert.Equal(
            "<color=#010203FF></color>",
            ((object?)null).ToStringColorize(System.Drawing.Color.FromArgb(1, 2, 3))
        );
        Assert.Equal("<size=12>text</size>", "text".ToStringSized(12));
        Assert.Equal(new Color(0.5f, 1, 1.5f, 0.5f), new Color(0, 0, 0, 0.5f).SetRGB(new(1, 2, 3)).MultiplayRGB(0.5f));
    }
}
