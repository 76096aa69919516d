/*
 * Loads each listed font style by name and checks that it has one usable face and tells which
 * texts that face can show.
 */
using KivoChess.Engine.Tests.Drawing;

namespace KivoChess.Engine.Tests.Text;

public sealed class FontStyleTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Theory]
    [InlineData("thin")]
    [InlineData("light")]
    [InlineData("regular")]
    [InlineData("medium")]
    [InlineData("semibold")]
    [InlineData("bold")]
    [InlineData("italic")]
    [InlineData("semibold-italic")]
    public void All_font_styles_of_the_game_have_their_font_and_know_their_characters(string name)
    {
        var style = _sheet.World.Assets.Load<FontStyle>("fonts/" + name);
        Assert.False(Assert.Single(style.Faces).IsEmpty);
        Assert.True(style.CanShow("Šachmatai, Шахматы, Σκάκι 1.e4"));
        // U+10FFFF is a noncharacter, and the "a" before it can be shown. One missing character is
        // thus enough for false.
        Assert.False(style.CanShow("a\U0010FFFF"));
    }
}
