/*
 * Draws an unchanged gradient twice and compares ten pixels down the middle, with opaque and with
 * transparent colours over white.
 */
namespace KivoChess.Engine.Tests.Drawing;

public sealed class GradientTests : IDisposable
{
    private readonly Sheet _sheet = new();

    public void Dispose() => _sheet.Dispose();

    [Theory]
    [InlineData("#FF0000", "#0000FF", "#FFFFFF")]
    [InlineData("#FF0000", "#0000FF", "#FFFFFF80")]
    [InlineData("#FF000080", "#0000FF00", "#FFFFFF")]
    public void A_cached_gradient_looks_the_same_as_a_new_one(string from, string to, string color)
    {
        _sheet.Fill(Color.White);
        var gradient = _sheet.Fill(Color.Parse(color)).Node.Add<Gradient>();
        gradient.From = Color.Parse(from);
        gradient.To = Color.Parse(to);
        _sheet.Draw();
        // ToList reads the pixels now. A lazy query would read them after the second draw and
        // compare that with itself.
        var before = Enumerable.Range(0, 10).Select(row => _sheet[50, row * 10]).ToList();
        _sheet.Draw();
        for (var row = 0; row < 10; row++)
            Assert.True(
                IsClose(before[row], _sheet[50, row * 10]),
                $"{before[row]} became {_sheet[50, row * 10]} in row {row}"
            );

        // The three differences together may be at most 7 steps of 1/255, because 7 / 255 = 0.027
        // and 8 / 255 = 0.031.
        static bool IsClose(Color a, Color b) =>
            MathF.Abs(a.R - b.R) + MathF.Abs(a.G - b.G) + MathF.Abs(a.B - b.B) < 0.03f;
    }
}
