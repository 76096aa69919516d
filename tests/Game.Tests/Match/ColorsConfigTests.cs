/*
 * Checks the colours of the light and dark boards: that they differ, how a translucent hint is
 * mixed with the piece below it, and that the notation is readable. Readability is the contrast
 * ratio of two colours, which the local functions Contrast, Light and Linear work out from their
 * channels.
 */
using KivoChess.Engine;

namespace KivoChess.Game.Tests;

public sealed class ColorsConfigTests : SavesTest
{
    [Fact]
    public void Both_themes_have_all_colours_of_the_board()
    {
        var colours = World.Assets.Load<ConfigsHolder>("data/configs").ColorsConfig;
        Assert.Equal(Color.Parse("#9CAEC6"), colours.BlackTileColor);
        Assert.NotEqual(colours.BlackTileColor, World.Assets.Load<ColorsConfig>("data/board-dark").BlackTileColor);

        Assert.Equal(
            colours.HintPlayerNextMoveAttackPieceColor,
            colours.GetHintPlayerNextMoveAttackPieceColor(Color.White)
        );
        var faint = new ColorsConfig { HintPlayerNextMoveAttackPieceColor = new(1, 0, 0, 0.25f) };
        // A quarter of the hint and three quarters of the colour below: red is 0.25 * 1 + 0.75 * 0
        // = 0.25, green and blue are 0.25 * 0 + 0.75 * 1 = 0.75. The 0.5 alpha of the lower colour
        // does not affect them.
        Assert.Equal(new Color(0.25f, 0.75f, 0.75f), faint.GetHintPlayerNextMoveAttackPieceColor(new(0, 1, 1, 0.5f)));
    }

    /// <summary>The tutorial names squares, which players find by these letters and numbers.</summary>
    [Theory]
    [InlineData("data/board-light")]
    [InlineData("data/board-dark")]
    public void Letters_and_numbers_can_be_read_on_every_tile(string theme)
    {
        var colours = World.Assets.Load<ColorsConfig>(theme);
        Assert.InRange(Contrast(colours.BlackTileColor, colours.BoardNotationBlackTileColor), 3, 21);
        Assert.InRange(Contrast(colours.WhiteTileColor, colours.BoardNotationWhiteTileColor), 3, 21);
        foreach (
            var marked in (Color[])
                [colours.PlayerMovedTileStartColor, colours.PlayerMovedTileEndColor, colours.PlayerSelectedTileColor]
        )
            Assert.InRange(Contrast(marked, colours.BoardNotationSelectedColor), 3, 21);

        static double Contrast(Color one, Color other)
        {
            // The lighter colour goes on top, so the order of the arguments does not matter and
            // the result is at least 1. Black on white gives 1.05 / 0.05 = 21, the upper limit of
            // the checks.
            var (light, dark) = (Math.Max(Light(one), Light(other)), Math.Min(Light(one), Light(other)));
            return (light + 0.05) / (dark + 0.05);
        }
        static double Light(Color color) =>
            0.2126 * Linear(color.R) + 0.7152 * Linear(color.G) + 0.0722 * Linear(color.B);
        static double Linear(double part) => part <= 0.04045 ? part / 12.92 : Math.Pow((part + 0.055) / 1.055, 2.4);
    }
}
